import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HangUpLO } from "@/config/hangup";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { Toggle } from "@/engine/components/Toggle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { PlayerModule } from "../player/PlayerModule";
import { TeamExpeditionModule, TeamExpeditionModuleEventType as Event, TeamPlayerState } from "./TeamExpeditionModule";

/** Creates a team, named after its founder. */
@RefClass
export class CreatorTeamView extends bind(BasePanel, {
  nameEditBox: GameLabel, fightEditBox: EditBox, Toggle, Toggle1: Toggle, yesBtn: CommonButtonComponent, noBtn: CommonButtonComponent,
}) {
  static override readonly demo = Type.TeamBoss;
  override skinName = "TeamExpedition/prefabs/CreatorTeamView";
  private teamType = Type.TeamBoss;

  override initRunData(teamType: Type): void {
    const { nameEditBox, fightEditBox, Toggle: approves, Toggle1: isPublic } = this.ui;
    this.teamType = teamType;
    approves.isChecked = false;
    isPublic.isChecked = true;
    fightEditBox.string = i18n("不限制");
    nameEditBox.string = PlayerModule.Ins.playerInfo?.name ?? "";
  }

  override addEvents(): void {
    const { fightEditBox, yesBtn, noBtn } = this.ui;
    this.listen(TeamExpeditionModule.Ins, Event.CreateTeam, () => this.close());
    this.listen(fightEditBox.node, EditEvent.Began, () => {
      if (!this.stage) fightEditBox.string = "";
    });
    this.listen(fightEditBox.node, EditEvent.Ended, () => {
      if (this.stage <= 0) fightEditBox.string = i18n("不限制");
    });
    this.onPress(yesBtn, this.yesFun);
    this.onPress(noBtn, this.close);
  }

  /** The stage that members need; 0 for none. */
  private get stage(): number {
    return Number(this.ui.fightEditBox.string) || 0;
  }

  private yesFun(): void {
    const { stage: hangUpSectionId, teamType } = this;
    const { nameEditBox, Toggle: approves, Toggle1: isPublic } = this.ui;
    if (!nameEditBox.string) return PopMgr.Ins.show(i18n("名字不能为空"));
    if (!Number.isInteger(hangUpSectionId) || hangUpSectionId < 0 || hangUpSectionId > HangUpLO.rows.at(-1)!.id) {
      return PopMgr.Ins.show(i18n("请输入正确的限制关卡"));
    }
    const request = TeamExpeditionModule.Ins.createTeamRequest({
      name: nameEditBox.string, hangUpSectionId, isAutoAgree: !approves.isChecked, teamType, isPublic: isPublic.isChecked,
    });
    const isDone = (): boolean => TeamExpeditionModule.Ins.getSelfState(teamType) !== TeamPlayerState.unTeam;
    if (request) this.whenDone(request, isDone, () => this.close());
  }
}
