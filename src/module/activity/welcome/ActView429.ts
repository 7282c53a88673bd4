import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { Countdown } from "@/component/ui/TimerComponent";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Widget } from "@/engine/components/Widget";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { convene } from "@/rules/activity/convene";
import { welcome, type WelcomeData } from "@/rules/activity/welcome";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { ActivityModule } from "../ActivityModule";
import { showFinishedTasks, voucherButton } from "../tasks/ActView10";

/** Height of the code for friends, in pixels. It stands below the list. */
const CODE_HEIGHT = 120;

/** Welcomes a player who returns: a reward for each day, and a code for friends. */
@RefClass
export class ActView429 extends bind(ActCommonListView<typeof welcome>, {
  recallNode: Node, recallLb: GameLabel, copyBtn: CommonButtonComponent,
}) {
  override skinName = "activity/prefabs/views/ActView429";

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.copyBtn, this._copyRecall);
  }

  override draw(): void {
    super.draw();
    const { recallNode, recallLb, list } = this.ui;
    const { rounds, tasks } = this.config;
    // Only the first round is played.
    if (rounds > 1) this.updateRounds(0, rounds);
    const buttons = voucherButton(tasks);
    if (buttons.length) this.showButtons(...buttons);
    const { convene: recallCode = "" } = ActivityModule.Ins.dataOf(Act.RegressionConvene, convene);
    recallNode.active = !!recallCode;
    recallLb.string = recallCode;
    if (recallCode) list.getComponent(Widget)!.bottom! += CODE_HEIGHT;
  }

  override itemOf(row: ActivityDataItem): ActivityDataItem {
    if (row.status === Status.RECEIVED) return { ...row, key: undefined, max: undefined };
    return row.status === Status.AVAILABLE ? { ...row, btnLabel: i18n("签到") } : row;
  }

  private _copyRecall(): void {
    SDKMgr.Ins.sdk.copyToClipBoard(this.ui.recallLb.string);
  }
}

/** Activities for returning players end for each one at another time. */
export const welcomeTime = {
  getEndDt: ({ data, endDt }: { data: object; endDt: number }): number => (data as WelcomeData).endTime ?? endDt,
  countdown: Countdown.DaysAndHours,
};

activity(welcome)([Act.RegressionSignin], { ...welcomeTime, view: ActView429, onDataUpdate: showFinishedTasks });
