import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isWaiting } from "@/rules/activity";
import { type ScoreRow, scores } from "@/rules/activity/scores";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { RewardStrip } from "../RewardStrip";

/** Tasks whose points open one chest after the other. */
@RefClass
export class ActView373 extends bind(ActCommonListView<typeof scores>, { myGrade: GameLabel, strip: RewardStrip }) {
  override skinName = "activity/prefabs/views/ActView373";

  override draw(): void {
    super.draw();
    const { score = 0 } = this.data;
    const { myGrade, strip } = this.ui;
    const looks = this.config[1].flatMap(([, , , look]) => (look ? [look as readonly [string, string]] : []));
    myGrade.string = String(score);
    strip.show(this, this.rows.filter(({ of }) => of === "step"), score, looks);
  }

  override itemOf(row: ScoreRow): ActivityDataItem | undefined {
    return row.of === "task" ? row : undefined;
  }

  /** Tells what a task has brought. */
  override onBtnTap(row: ActivityDataItem): void {
    if (!isWaiting(row)) return this.tap(row);
    this.claim(row, (reward) => {
      reward.show();
      const [[type = 0, code = 0, num = 0] = []] = row.shown ?? [];
      const points = EntityDataLoader.Ins.getDataLoader({ type, code, num });
      if (points) PopMgr.Ins.addRewardMsg(points);
    });
  }
}

activity(scores)([Act.PersonalRecharge], { view: ActView373 });
