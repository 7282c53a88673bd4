import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { Node } from "@/engine/Node";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";
import { BattleFormationModule } from "./BattleFormationModule";
import { BattleFormationModuleEventType } from "./BattleFormationTypes";
import { BattleFormationUtil } from "./BattleFormationUtil";

/** Shows the team used in a game mode, with a button to change it. */
@RefClass
export class BattleFormationComponent extends bind(BaseComponent, {
  formationBtn: CommonButtonComponent,
  teamNameBg: Node,
  teamName: GameLabel,
}) {
  /** Name of the mode's feature. */
  module: keyof typeof Feature = "Zero";
  /** Id of the feature, if only the screen knows it. */
  moduleId = 0;

  override onEnable(): void {
    this.listen(BattleFormationModule.Ins, BattleFormationModuleEventType.BattleFormationInfoUpdate, this.draw);
    this.onPress(this.ui.formationBtn, () =>
      openScreen("HeroFormationView", { moduleId: this.feature }),
    );
    this.draw();
  }

  private get feature(): number {
    return this.moduleId || Feature[this.module];
  }

  private draw(): void {
    const { teamNameBg, teamName } = this.ui;
    teamNameBg.active = BattleFormationUtil.isTeamUnlock(1);
    teamName.string = BattleFormationModule.Ins.getTeamName(BattleFormationModule.Ins.getTeamId(this.feature));
  }
}
