import { ListView } from "@/component/ui/list/ListView";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { findByCode, type Row } from "@/rules/activity";
import { festiveSignIn } from "@/rules/activity/festiveSignIn";
import type { TaskData } from "@/rules/activity/tasks";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActCommonListPanel } from "../ActCommonListPanel";
import { activity } from "../ActivityConfig";
import { DayItem } from "./DayItem";

/** Whether a day's reward can be had. */
export enum DayRewardState {
  notOpen = 0,
  canProxy = 1,
  hasGet = 2,
}

const STATES: Partial<Record<Status, DayRewardState>> = {
  [Status.AVAILABLE]: DayRewardState.canProxy,
  [Status.RECEIVED]: DayRewardState.hasGet,
};

/** A day. A tap claims its reward or shows what it is. */
@RefClass
export class ActView10336RewardItemComp extends bind(DayItem, {
  light: GameSpine, redPoint: Node, blockNode: Node, otherState: GameLabel,
}) {
  override setData(row: Row): void {
    super.setData(row);
    const { light, redPoint, blockNode, otherState } = this.ui;
    const state = STATES[row.status] ?? DayRewardState.notOpen;
    light.node.active = redPoint.active = state === DayRewardState.canProxy;
    blockNode.active = state === DayRewardState.notOpen;
    otherState.string = state === DayRewardState.canProxy ? i18n("可领取") : "";
    this.claimOrExplain(row);
  }

  protected override shade(item: Node, isClaimed: boolean): void {
    UIUtils.setGrey(item, isClaimed);
  }

  protected backgroundOf(status: Status): string {
    return `activity/new_ui/8/auto/mrqd_img_hdk${status === Status.AVAILABLE ? 1 : 2}`;
  }
}

/** Daily rewards above the festival's tasks. */
@RefClass
export class ActView10336 extends bind(ActCommonListPanel<typeof festiveSignIn>, { days: ListView }) {
  override skinName = "activity/prefabs/views/ActView10336";

  override addEvents(): void {
    super.addEvents();
    this.onPick(this.ui.days, (row: Row) => this.claim(row));
  }

  getTaskDataByCode(code: number): TaskData["tasks"][number] | undefined {
    return findByCode(this.data.tasks, code);
  }

  /** The days' rows are hidden from the list of tasks. So are tasks of other rounds, which have higher ids. */
  private get days(): Row[] {
    return this.rows.filter(({ isHidden, id }) => isHidden && id <= this.config.days.length);
  }

  override draw(): void {
    super.draw();
    this.ui.days.dataProvider = this.days;
  }
}

activity(festiveSignIn)([Act.DoubleElevenSignIn], { view: ActView10336 });
