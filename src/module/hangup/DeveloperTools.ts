import { PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { SubView } from "@/core/view/SubView";
import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { Node } from "@/engine/Node";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { BattleModule } from "../battle/BattleModule";
import { HangUpModule } from "./HangUpModule";

const isOn = (type: PerformType): boolean => SDKMgr.Ins.getPerformConfig<number>(type, 0) === 1;

/** Where the switches allow it, developers print the battle under way, or have it repeated. */
export class DeveloperTools extends bind(SubView, { gp_test: Node, btn_report: GameButton, btn_replay: Toggle }) {
  override addEvents(): void {
    const { gp_test, btn_report, btn_replay } = this.ui;
    gp_test.active = isOn(PerformType.OpenGM) && !isOn(PerformType.LockGM);
    btn_replay.isChecked = HangUpModule.Ins.debugReplay;
    this.listen(btn_report, BtnEventType.OnTouchTap, () => BattleModule.Ins.print(HangUpModule.Ins.battleData.uuid));
    this.listen(btn_replay.node, TOGGLE, () => (HangUpModule.Ins.debugReplay = btn_replay.isChecked));
  }
}
