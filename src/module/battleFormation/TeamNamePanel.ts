import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { HttpMgr } from "@/extension/http/HttpMgr";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { BattleFormationProxy } from "@/proxy/proxy/BattleFormationProxy";
import { BattleFormationModule } from "./BattleFormationModule";

/** Renames a numbered team. */
@RefClass
export class TeamNamePanel extends bind(BasePanel, { input: EditBox, btn_confirm: CommonButtonComponent }) {
  static override readonly demo = { teamId: 1 };
  override skinName = "hero/prefabs/teamNamePanel";
  private teamId = 0;

  override addEvents(): void {
    this.onPress(this.ui.btn_confirm, this.rename);
  }

  override updateView({ teamId }: { teamId: number }): void {
    this.teamId = teamId;
    this.ui.input.string = BattleFormationModule.Ins.getTeamName(teamId);
  }

  private rename(): void {
    const teamName = this.ui.input.string.trim();
    if (!teamName) return PopMgr.Ins.show(i18n("请输入队伍名字"));
    if (!HttpMgr.Ins.checkStrLegal(teamName, true)) return PopMgr.Ins.show(i18n("不能包含特殊字符"));
    const { teamId } = this;
    const isDone = (): boolean => BattleFormationModule.Ins.getTeamName(teamId) === teamName;
    this.whenDone(BattleFormationProxy.Ins.ModifyBattleFormationNameRequest({ teamId, teamName }), isDone, () => this.close());
  }
}
