import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TimerManager } from "@/core/manager/TimerManager";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isClaimable } from "@/rules/activity";
import { pumpkinDay, type PumpkinRow, pumpkins } from "@/rules/activity/pumpkins";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import type { RewardCell } from "../ActView417Comp";

const COLORS = { lit: parseColor("#fff47a"), dark: parseColor("#ffbb44") };

interface Pumpkin {
  day: number;
  choose: boolean;
  /** All of its tasks are done. */
  complete: boolean;
  isReceive: boolean;
  curDay: number;
}

/** A day, whose pumpkin lights up. */
@RefClass
export class ActView336ItemComp extends bind(ListItemRenderComponent<Pumpkin>, {
  choose_node: Node, common_node: Node, light: Node, lb_day: GameLabel,
}) {
  override onDisable(): void {
    NoticeMgr.Ins.removeNoticeImg(this.ui.lb_day.node);
  }

  override setData(pumpkin: Pumpkin): void {
    super.setData(pumpkin);
    const { choose_node, common_node, light, lb_day } = this.ui;
    const { day, choose, complete, isReceive, curDay } = pumpkin;
    lb_day.string = i18n`第${day}天`;
    lb_day.node.color = complete ? COLORS.lit : COLORS.dark;
    choose_node.active = choose;
    light.active = complete;
    common_node.active = !complete;
    NoticeMgr.Ins.setNoticeImg(lb_day.node, !isReceive && curDay >= day, { x: 34, y: 70 }, 0.7);
  }
}

/** Days with tasks, a pumpkin each. */
@RefClass
export class ActView336 extends bind(ActCommonListView<typeof pumpkins>, {
  pumpkins: ListView, prize: GameButton, _reward_list: ListView, _lb_desc: GameLabel,
}) {
  override skinName = "activity/prefabs/views/ActView336";
  private _chooseDay = 0;

  override addEvents(): void {
    super.addEvents();
    this._chooseDay = 0;
    this.onPick(this.ui.pumpkins, ({ day }: Pumpkin) => {
      this._chooseDay = day;
      this.draw();
    });
    this.onPress(this.ui.prize, () => this.tap(this.reward));
  }

  private get days(): PumpkinRow[] {
    return this.rows.filter(({ kind }) => kind === "day");
  }

  private get reward(): PumpkinRow | undefined {
    return this.days.find(({ day }) => day === this._chooseDay);
  }

  private get _curDay(): number {
    return pumpkinDay({ now: TimerManager.Ins.getServerTime(), startDt: this.info?.startDt ?? 0 });
  }

  override draw(): void {
    const { days, _curDay: curDay } = this;
    this._chooseDay ||= days.find(isClaimable)?.day ?? Math.min(curDay, days.length);
    super.draw();
    const openTasks = this.rows.filter(({ kind, status }) => kind === "task" && status !== Status.RECEIVED);
    this.ui.pumpkins.dataProvider = days.map(({ day, status }): Pumpkin => ({
      day, curDay, choose: day === this._chooseDay, complete: !openTasks.some((task) => task.day === day),
      isReceive: status === Status.RECEIVED,
    }));
    this.updateReward();
  }

  updateReward(): void {
    const { prize, _reward_list, _lb_desc } = this.ui;
    const { rewards = [], status, day = 0 } = this.reward ?? {};
    const isClaimed = status === Status.RECEIVED;
    const isDue = status === Status.AVAILABLE;
    prize.enabled = isDue;
    _reward_list.dataProvider = rewards.map((reward): RewardCell => ({
      rewards: reward, isEffect: isDue || isClaimed, no_touchEnable: isDue,
    }));
    if (isClaimed) _lb_desc.string = i18n("已领取");
    else _lb_desc.string = isDue ? i18n("点击领取奖励") : i18n`第${day}天奖励`;
  }

  override itemOf(row: PumpkinRow): ActivityDataItem | undefined {
    return row.kind === "task" && row.day === this._chooseDay ? row : undefined;
  }
}

activity(pumpkins)([Act.HalloweenSignIn], { view: ActView336 });
