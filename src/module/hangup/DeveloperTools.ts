import { PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { SubView } from "@/core/view/SubView";
import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { BattleModule } from "../battle/BattleModule";
import { GMModule } from "../gm/GMModule";
import { HangUpModule } from "./HangUpModule";

/** Taps within a second that show or hide the console's button. */
const TAPS = 5;

/** Developers' buttons to print or repeat the current battle, if the configuration allows them. */
export class DeveloperTools extends bind(SubView, {
  gp_test: Node,
  btn_report: GameButton,
  btn_replay: Toggle,
  NewNodeGM2: GameButton,
}) {
  private taps = 0;
  private countTimer = 0;

  override addEvents(): void {
    const { gp_test, btn_report, btn_replay, NewNodeGM2 } = this.ui;
    NewNodeGM2.node.active = SDKMgr.Ins.getPerformConfig<number>(PerformType.OpenGM2, 0) === 1;
    this.onPress(NewNodeGM2, this.countTap);
    this.undo(() => this.resetTaps());
    gp_test.active = SDKMgr.Ins.hasDeveloperButtons;
    btn_replay.isChecked = HangUpModule.Ins.debugReplay;
    this.onPress(btn_report, () => BattleModule.Ins.logBattle(HangUpModule.Ins.battleData.uuid));
    this.listen(btn_replay.node, TOGGLE, () => (HangUpModule.Ins.debugReplay = btn_replay.isChecked));
  }

  private countTap(): void {
    this.countTimer ||= TimeMgr.Ins.callLater(1, this.resetTaps, this);
    this.taps++;
    if (this.taps === TAPS) GMModule.Ins.toggle();
  }

  private resetTaps(): void {
    TimeMgr.Ins.remove(this.countTimer);
    this.countTimer = 0;
    this.taps = 0;
  }
}
