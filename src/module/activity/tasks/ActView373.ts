import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isClaimable } from "@/rules/activity";
import { type ScoreRow, scores } from "@/rules/activity/scores";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { RewardStrip } from "../RewardStrip";

/** Tasks whose points open one chest after the other. */
@RefClass
export class ActView373 extends bind(ActCommonListView<typeof scores>, { myGrade: GameLabel, strip: RewardStrip }) {
  override skinName = "activity/prefabs/views/ActView373";
  /** Points shown last. */
  private shownPoints = Infinity;

  override draw(): void {
    super.draw();
    const { score } = this.data;
    const { myGrade, strip } = this.ui;
    myGrade.string = String(score);
    // Scrolls to rewards that have just become claimable.
    strip.scrollsToDue ||= this.hasNewData;
    strip.show(this, this.rows.filter(({ kind }) => kind === "step"), score, this.config.looks);
    this.tellGain(score - this.shownPoints);
    this.shownPoints = score;
  }

  /** Shows the points that claimed tasks have brought. */
  private tellGain(num: number): void {
    const [type = 0, code = 0] = this.rows.find(({ shown }) => shown?.length)?.shown?.[0] ?? [];
    const points = num > 0 && EntityDataLoader.Ins.getDataLoader({ type, code, num });
    if (points) PopMgr.Ins.addRewardMsg(points);
  }

  override itemOf(row: ScoreRow): ActivityDataItem | undefined {
    if (row.kind !== "task") return undefined;
    const item = { ...row, isExit: true, isMuted: row.status === Status.UNAVAILABLE };
    if (row.status === Status.RECEIVED) return item;
    return { ...item, btnLabel: isClaimable(row) ? i18n("领取") : i18n("未达成") };
  }
}

activity(scores)([Act.PersonalRecharge], { view: ActView373 });
