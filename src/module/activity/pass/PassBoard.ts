import "@/component/effects/UvRepeatEffect";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { type MarkedItem, TICK } from "@/component/ui/item/SelectFilterItemDataComponent";
import { ListEvent } from "@/component/ui/list/ListEvent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { orderOf, type pass, type PassRow, type PassState, trackOf } from "@/rules/activity/pass";
import { toReward } from "@/rules/costs";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { openScreen } from "../../common/openScreen";
import { activityPorts } from "../ActivityModule";
import type { ActivityPage } from "../base/ActivityPage";
import { passLook } from "./passLooks";

interface PassLevel {
  id: number;
  code: number;
  rows: PassRow[];
  /** Whether it's a big level that the player hasn't reached. */
  isGoal: boolean;
  /** Shown below the list, as the next big reward, or else the last level. */
  isEnd?: boolean;
  claim(): void;
}

const LOCK = "resources/new_ui/common/common_frame/common_img_suo";
const CLAIMABLE_BACKGROUND = "activity/new_ui/5/zhanling_img_hongsexuanxiang2";
const GLOW = "ui_mrrw";
/** Seconds that the list takes to scroll to the next reward. */
const SCROLL_SECONDS = 0.4;

const isDue = ({ status }: PassRow): boolean => status === Status.AVAILABLE;
const isClaimed = ({ status }: PassRow): boolean => status === Status.RECEIVED;

/** A level of a pass, with its free and paid rewards. */
@RefClass
export class PassItem extends bind(ListItemRenderComponent<PassLevel>, {
  bg: GameSprite, lb_level: GameLabel, free: ListView, paid: ListView, btn_get: CommonButtonComponent,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_get, () => this.data.claim());
  }

  override setData(level: PassLevel): void {
    super.setData(level);
    const { bg, lb_level, free, paid, btn_get } = this.ui;
    const { id, code, rows, isEnd = false } = level;
    lb_level.string = String(id);
    for (const { track, list } of [{ track: "free", list: free }, { track: "paid", list: paid }]) {
      const row = rows.find(({ kind }) => kind === track);
      list.node.active = !!row;
      list.dataProvider = row ? cellsOf(row) : [];
    }
    const canClaim = rows.some(isDue) && !isEnd;
    const plainBackground = passLook(code)[isEnd ? "end" : "row"];
    btn_get.node.active = canClaim;
    bg.source = canClaim ? CLAIMABLE_BACKGROUND : plainBackground;
    UIUtils.setBlack(bg.node, !isEnd && !isDue(rows[0]!) && !isClaimed(rows[0]!), 0.4);
  }
}

const cellsOf = (row: PassRow): MarkedItem[] =>
  row.rewards!.map((reward) => ({
    vo: toReward(reward),
    choseSource: isClaimed(row) ? TICK : LOCK,
    chosen: isClaimed(row) || row.status === Status.GO_RECHARGE,
    setBlack: isClaimed(row),
    effect: isDue(row) ? GLOW : "",
  }));

export type PassPage = PassState & Pick<ActivityPage<typeof pass>, "code" | "rows" | "claim"> & {
  /** Called when the pass's next order begins. Without it, the activities' window closes. */
  onNewOrder?(): void;
};

/** Shows the progress towards the next level, or towards the last one if stages are the levels. */
export function showExp(bar: commonProgressBar, pass: PassState): void {
  const { level, exp } = pass.data;
  const { last, expAfter, exps } = orderOf(pass)!;
  const neededExp = expAfter(level);
  if (exps.length) bar.init(neededExp ? exp : 1, neededExp ?? 1);
  else bar.init(level, last);
  if (level >= last) bar.progressLb!.string = i18n("已满级");
}

/** A pass: its level, its rewards, and a button that sells the paid track or further levels. */
@RefClass
export class PassBoard extends bind(BaseComponent<PassPage>, {
  badge: GameSprite,
  lb_level: GameLabel,
  bar: commonProgressBar,
  btn_buy: CommonButtonComponent,
  rebate: Node,
  lb_rebate: GameLabel,
  tracks: Node,
  lb_levels: GameLabel,
  lb_free: GameLabel,
  lb_paid: GameLabel,
  list: ScrollerListComponent,
  big_reward: PassItem,
}) {
  private order = 0;
  /** States of all rewards when the list last scrolled to the next one. */
  private shownStates = "";
  private pinned: PassLevel | undefined;

  override onEnable(): void {
    this.order = 0;
    this.shownStates = "";
    this.onPress(this.ui.btn_buy, this.buy);
    this.onPick(this.ui.list, this.onLevelTap);
    this.listen(this.ui.list, ListEvent.ShowNodeUpdateFinish, this.pinNext);
  }

  override setData(page: PassPage): void {
    super.setData(page);
    const { badge, lb_level, tracks, lb_levels, lb_free, lb_paid, list, big_reward } = this.ui;
    const order = orderOf(page)!;
    if (this.order && this.order !== order.code) {
      if (page.onNewOrder) page.onNewOrder();
      else UIMgr.Ins.close("ActEntranceView");
      return;
    }
    this.order = order.code;
    const { badge: picture, color: nameColor } = passLook(page.code);
    badge.source = picture;
    lb_levels.node.active = !!nameColor;
    if (nameColor) for (const { node } of [lb_levels, lb_free, lb_paid]) node.color = parseColor(nameColor);
    lb_level.string = String(page.data.level);
    showExp(this.ui.bar, page);
    this.showOffer();
    const rows = page.rows.filter(({ kind }) => kind === "free" || kind === "paid");
    tracks.active = rows.some(({ kind }) => kind === "free");
    const ids = [...new Set(rows.map(({ id }) => id))].sort((a, b) => a - b);
    const levels = ids.map((id): PassLevel => {
      const levelRows = rows.filter((row) => row.id === id);
      const isGoal = !!levelRows[0]!.isBig && id > page.data.level;
      return { id, code: page.code, rows: levelRows, isGoal, claim: () => this.claim(levelRows) };
    });
    list.replaceAll(levels);
    big_reward.node.active = levels.length > 0;
    const claimable = levels.findIndex((level) => level.rows.some(isDue));
    const target = claimable < 0 ? levels.findIndex(({ id }) => id > page.data.level) : claimable;
    // Progress in a pass's tasks also brings new data, but leaves the list where the player has scrolled.
    const states = String(rows.map(({ status }) => status));
    if (target >= 0 && states !== this.shownStates) list.scrollToIndex(target, SCROLL_SECONDS);
    this.shownStates = states;
  }

  /** Keeps the next big level that the list doesn't show yet in view below it, or else the last level. */
  private pinNext(): void {
    const { list, big_reward } = this.ui;
    const levels = list.dataProvider as PassLevel[];
    const bottom = list.scrollerView.offsetY + list.node.height;
    // A level at the edge counts as shown once half of it is.
    const isBelow = (i: number): boolean => -list.getItemPosition(i).y > bottom;
    const next = levels.find(({ isGoal }, i) => isGoal && isBelow(i));
    const pinned = next ?? levels.at(-1);
    if (pinned && pinned !== this.pinned) big_reward.data = { ...pinned, isEnd: true };
    this.pinned = pinned;
  }

  /** Most passes claim all due levels at once (code 0), that of the idle stages one at a time. */
  private claim([row]: readonly PassRow[]): void {
    if (this.data.code === Number(Act.HangUpSystemWarOrder)) this.data.claim(row);
    else this.data.claim({ ...row!, args: { ...row!.args, code: 0 } });
  }

  private showOffer(): void {
    const { btn_buy, rebate, lb_rebate } = this.ui;
    const { rebate: times, price: levelPrice } = orderOf(this.data)!;
    const { data: { isPurchase }, rows } = this.data;
    const price = activityPorts.price(trackOf(rows).goods!);
    rebate.active = !isPurchase && times > 0;
    // Returning players can buy levels only on the last day.
    btn_buy.node.active = !rows.some(({ kind, isHidden }) => kind === "levels" && isHidden);
    lb_rebate.string = i18n`${times}倍返利`;
    btn_buy.color = isPurchase && !levelPrice ? BTN_COLOR.GRAY : BTN_COLOR.YELLOW;
    if (!price) btn_buy.string = i18n("商品信息错误");
    else if (!isPurchase) btn_buy.string = i18n`${price}解锁`;
    else btn_buy.string = levelPrice ? i18n("兑换等级") : i18n("已兑换");
  }

  private buy(): void {
    const { code, data, rows } = this.data;
    const { offer, levels } = passLook(code);
    if (!data.isPurchase) openScreen(offer, { activityCode: code });
    else if (!orderOf(this.data)!.price) PopMgr.Ins.show(i18n("已兑换"));
    else if (rows.some(({ kind, status }) => kind === "levels" && status === Status.CANBUY)) openScreen(levels, { activityCode: code });
    else PopMgr.Ins.show(i18n("已经最大级了"));
  }

  private onLevelTap({ rows, claim }: PassLevel): void {
    if (rows.some(isDue)) claim();
    else if (rows.every(isClaimed)) PopMgr.Ins.show(i18n("已领取"));
    else if (rows.some(({ status }) => status === Status.GO_RECHARGE)) this.buy();
    else PopMgr.Ins.show(orderOf(this.data)!.exps.length ? i18n("未满足条件") : i18n("冒险关卡不足"));
  }
}
