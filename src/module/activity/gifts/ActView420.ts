import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { MathUtils } from "@/extension/utils/MathUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isClaimedIn } from "@/rules/activity/ladder";
import { isActive, openingOf, type PrivilegeRow, privileges } from "@/rules/activity/privileges";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { activity } from "../ActivityConfig";
import type { RewardCell } from "../ActView417Comp";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { priceOnly, showPrice, showRowButton } from "../rowButton";

const LAST_DAY = 7;
const PAUSES = { pack: 0.5, day: 0.1 };
const COLORS = { on: parseColor("#76DE79"), off: parseColor("#FFFFFF") };

/** Allows one tap per interval. */
class Pause {
  private lastTap = -Infinity;

  constructor(private readonly seconds: number) {}

  allows(): boolean {
    const now = TimeMgr.Ins.realTime;
    const isOver = now - this.lastTap > this.seconds;
    if (isOver) this.lastTap = now;
    else PopMgr.Ins.show(i18n("操作频繁，请稍后再试"));
    return isOver;
  }
}

const cellsOf = ({ rewards = [], status }: PrivilegeRow): RewardCell[] => {
  const isClaimed = status === Status.RECEIVED;
  const isDue = status === Status.AVAILABLE;
  return rewards.map((reward) => ({ rewards: reward, isReceive: isClaimed, isGray: isClaimed, no_touchEnable: isDue, isEffect: isDue }));
};

interface Pack extends PrivilegeRow {
  btnFunc(pack: PrivilegeRow): void;
}

/** One of the packs that open the privilege. */
@RefClass
export class ActView420Comp extends bind(ListItemRenderComponent<Pack>, {
  finish: Node, buyBtn: ColorCostBtnComponent, rewards: ListView,
}) {
  private readonly pause = new Pause(PAUSES.pack);

  override onEnable(): void {
    super.onEnable();
    const { buyBtn } = this.ui;
    // Otherwise quick taps would be ignored, not answered.
    buyBtn.awaitsReplies = false;
    this.onPress(buyBtn, () => this.pause.allows() && this.data.btnFunc(this.data));
  }

  override setData(pack: Pack): void {
    super.setData(pack);
    const { finish, buyBtn, rewards } = this.ui;
    const isFinished = pack.status === Status.HASBUY;
    finish.active = isFinished;
    buyBtn.node.active = !isFinished;
    showRowButton(buyBtn, pack, { [Status.AVAILABLE]: i18n("免费领取"), [Status.CANBUY]: priceOnly(pack).btnLabel });
    showPrice(buyBtn, isFinished ? [] : (pack.costs ?? []));
    rewards.dataProvider = (pack.rewards ?? []).map((reward): RewardCell => ({ rewards: reward }));
  }
}

/** Packs that together open a reward for each of seven days. */
@RefClass
export class ActView420 extends bind(ActivityBasePanel<typeof privileges>, {
  contentList: ListView, particulars: GameLabel, notActivated01: Node, notActivated02: Node, actEndTime: GameLabel,
  dayLabel: GameLabel, dayStageLb: GameLabel, dayBtn: GameButton, DayReward: ListView,
  sevenDayLabel: GameLabel, sevenDayStageLb: GameLabel, SevReBtn: GameButton, sevenDayReward: ListView,
}) {
  override readonly buysOne = true;
  /** Number of days that had opened when the page was last drawn. */
  private shownDays = 0;

  override addEvents(): void {
    super.addEvents();
    const { dayBtn, SevReBtn } = this.ui;
    const dayPause = new Pause(PAUSES.day);
    const lastDayPause = new Pause(PAUSES.day);
    dayBtn.awaitsReplies = SevReBtn.awaitsReplies = false;
    this.onPress(dayBtn, () => dayPause.allows() && this.take(this.getCurDayReward()));
    this.onPress(SevReBtn, () => lastDayPause.allows() && this.take(LAST_DAY));
    this.every(1, () => this.tick());
  }

  judgeOpenReward(): boolean {
    return isActive(this.config, this.data);
  }

  /** The first of the first six days that is still to be claimed. */
  getCurDayReward(): number {
    const isClaimed = isClaimedIn(this.data.dailyGiftRecords);
    return [1, 2, 3, 4, 5, 6].find((day) => !isClaimed(day)) ?? 6;
  }

  private get openDays(): number {
    const now = TimerManager.Ins.getServerTime();
    return Array.from({ length: LAST_DAY }, (_, i) => i + 1).filter((day) => openingOf(this.info?.startDt ?? 0, day) <= now).length;
  }

  private rowOf(day: number): PrivilegeRow | undefined {
    return this.rows.find(({ kind, id }) => kind === "day" && id === day);
  }

  override draw(): void {
    const { ui, rows } = this;
    const isActivated = this.judgeOpenReward();
    const day = this.getCurDayReward();
    this.shownDays = this.openDays;
    const packs = rows.filter(({ kind }) => kind === "pack");
    ui.contentList.dataProvider = packs.map((row): Pack => ({ ...row, btnFunc: (pack) => this.tap(pack) }));
    ui.particulars.string = isActivated ? i18n("已激活七日特权") : i18n("领取全部礼包，激活7日福利特权");
    ui.particulars.node.color = isActivated ? COLORS.on : COLORS.off;
    ui.notActivated01.active = ui.notActivated02.active = !isActivated;
    ui.dayLabel.string = isActivated ? i18n`第${MathUtils.formatNumToCharacter(day)}日` : i18n("前六日");
    ui.sevenDayLabel.string = i18n("第七日");
    const dayRow = this.rowOf(day);
    const lastDayRow = this.rowOf(LAST_DAY);
    ui.dayStageLb.string = day <= this.shownDays || dayRow?.status === Status.RECEIVED ? "" : i18n("明日可领取");
    // A tap on a day that can't be claimed yet is answered only before the activation.
    ui.dayBtn.enabled = !isActivated || dayRow?.status === Status.AVAILABLE;
    ui.SevReBtn.enabled = !isActivated || lastDayRow?.status === Status.AVAILABLE;
    ui.DayReward.dataProvider = dayRow ? cellsOf(dayRow) : [];
    ui.sevenDayReward.dataProvider = lastDayRow ? cellsOf(lastDayRow) : [];
    this.tick();
  }

  /** Updates the countdowns, and redraws the page when another day can be claimed. */
  private tick(): void {
    if (!this.info || !this.data) return;
    if (this.shownDays !== this.openDays) return this.draw();
    const { actEndTime, sevenDayStageLb } = this.ui;
    const timeUntil = (dt: number): string => TimerManager.Ins.getFormatBySecond3(dt - TimerManager.Ins.getServerTime());
    const { startDt = 0, endDt = 0 } = this.info;
    actEndTime.string = i18n("活动结束倒计时：") + timeUntil(endDt);
    const waitsForLastDay = this.shownDays < LAST_DAY && this.judgeOpenReward();
    sevenDayStageLb.string = waitsForLastDay ? i18n`${timeUntil(openingOf(startDt, LAST_DAY))}后可领取` : "";
  }

  private take(day: number): void {
    if (this.judgeOpenReward()) this.tap(this.rowOf(day));
    else PopMgr.Ins.show(i18n("激活7日福利特权后可领取"));
  }
}

/** Whether a pack hasn't been bought yet. Buying it again opens nothing more. */
const isUnbought = ({ key, status }: PrivilegeRow): boolean => !key && status !== Status.RECEIVED;

activity(privileges)([Act.SevenDayPrivileges], {
  view: ActView420,
  isOpen: ({ rows }) => rows.some(isUnbought),
  /** Lights if the next pack is free, and always before the first purchase. */
  noticeFunc: ({ data, rows }) => !data.giftMap?.length || rows.find(isUnbought)?.status === Status.AVAILABLE,
});
