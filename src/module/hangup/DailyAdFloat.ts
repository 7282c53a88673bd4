import { TimerManager } from "@/core/manager/TimerManager";
import { SubView } from "@/core/view/SubView";
import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { dailyAd } from "@/rules/activity/dailyAd";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import { HangUpModule, HangUpModuleEventType } from "./HangUpModule";

const code = Act.DailyAdvertising;

/** Button for the rewards of advertisements, shown while some are left today. */
export class DailyAdFloat extends bind(SubView, { dailyFloatAd: GameButton, dailyFloatAdRed: Node }) {
  override addEvents(): void {
    this.onPress(this.ui.dailyFloatAd, () => ActivityModule.Ins.openViewByCode(code));
    const { INFOS_UPDATE, INFO_UPDATE, DATA_UPDATE, ROWS_UPDATE } = ActivityModuleEventType;
    this.listen(ActivityModule.Ins, [INFOS_UPDATE, INFO_UPDATE, DATA_UPDATE, ROWS_UPDATE], this.updateDailyFloatAd);
    // Each round also checks whether the next reward is ready.
    this.listen(HangUpModule.Ins, HangUpModuleEventType.ChallengeInfoUpdate, this.updateDailyFloatAd);
    this.updateDailyFloatAd();
  }

  private updateDailyFloatAd(): void {
    const { num, cd } = ActivityModule.Ins.dataOf(code, dailyAd);
    this.ui.dailyFloatAd.node.active = num > 0 && ActivityModule.Ins.isOpen(code);
    this.ui.dailyFloatAdRed.active = TimerManager.Ins.getServerTime() > cd;
  }
}
