import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { registerGame } from "@/core/view/running";
import type { Component } from "@/engine/Component";
import { type AnyClass, ClassUtils } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import type { GameButton } from "@/extension/game/GameButton";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { type ActivityContext, type AnyRule, type ConfigOf, type DataOf, type Row, type RowOf } from "@/rules/activity";
import { multiply } from "@/rules/costs";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { CommonModule, CommonModuleEventType } from "../../common/CommonModule";
import { askFirst } from "../../common/CommonTipsDialog";
import { canPay } from "../../common/entites/EntityDataLoader";
import { leadTo } from "../../common/leadTo";
import { openScreen } from "../../common/openScreen";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { ActivityConfig, type PageData } from "../ActivityConfig";
import { ActivityHead } from "../ActivityHead";
import { type ActivityInfo, ActivityModule, ActivityModuleEventType, activityPorts } from "../ActivityModule";
import { Actview88UseView } from "../Actview88UseView";
import type { HeldReward } from "../HeldReward";
import { PageGuest } from "../PageGuest";
import { PageRequests } from "./PageRequests";

/** Members of all activity pages, in a window or as a panel. */
export interface ActivityPage<R extends AnyRule> {
  /** Never called: it lets the compiler check a page against the rules of its activities. */
  readonly takes: (context: ActivityContext<R>) => void;
  initRunData(data?: PageData): void;
  readonly code: number;

  // Computed whenever they are read

  readonly info: ActivityInfo | undefined;
  readonly config: ConfigOf<R>;
  readonly data: DataOf<R>;
  readonly rows: RowOf<R>[];

  /** The page has just opened, or has other data than at its last drawing. */
  readonly hasNewData: boolean;

  /** Returns how much the player has of something. From then on the page is redrawn when that changes. */
  heldNum(type: number, code: number): number;

  /** Text for touches while a reward waits for its animation. By default they are ignored. */
  readonly busyText: string;
  /** While a reward waits for its animation, the window can neither be closed nor turned to another page. */
  readonly blocksWindow: boolean;

  /** If the player leaves while a reward waits for its animation, it's applied without the pop-up. */
  readonly skipsRewardPopUp: boolean;
  /** Each tap on a price buys one, without asking for a number or a confirmation. */
  readonly buysOne: boolean;

  /** Runs when the page opens and whenever data, holdings or prices have changed; only once there are data. */
  draw(): void;

  // Only one request at a time. With `onReward`, the reward is held until the page shows it.

  /** Whether a request is under way, or its reward is held. */
  readonly isBusy: boolean;
  /** Sends an operation. Returns undefined while another request is under way. */
  operate(args: object, onReward?: (reward: HeldReward) => void): SentRequest | undefined;
  /** Claims the reward of a row, or all that are due. `extraArgs` are sent along. */
  claim(row?: Row, onReward?: (reward: HeldReward) => void, extraArgs?: object): void;
  /** Calls `animate` with the new data, which may arrive before, with or after the reply, and with the previous data. */
  whenDataArrives(reward: HeldReward, animate: (data: DataOf<R>, previousData: DataOf<R>) => void): void;
  /** To be called after the animation: applies the data that it has shown, unless newer data has arrived. */
  applyShownData(data: DataOf<R>): void;
  /** Gets a row's goods, for money, items or an ad. */
  buy(row: Row, num?: number): void;
  /** Asks how many of a row to exchange, or whether to take a pack of several things. */
  askExchange(row: Row): void;
  /** Does what a row's button says by its state: claims, buys, leads to the task, or tells why not. Ignores a missing row. */
  tap(row: Row | undefined): void;

  /** Asks for a confirmation, which is withdrawn when the activity ends. */
  askFirst(...question: Parameters<typeof askFirst>): void;

  /** Lets a button open another activity, such as a shop for the prizes won here, and shows that one's red dot. */
  linkActivity(button: GameButton, code: number, go?: () => void): void;
  getLang(key: string): string;
  getHelpLang<T>(value: T): T;
  /** Shows a countdown to the activity's end; hidden without an end. */
  decorateTimer(label: GameLabel): void;
  stopTimer(): void;
  decorateTitle(label: GameLabel): void;
  decorateBanner(label: GameLabel): void;
  decorateTitleImg(sprite: GameSprite | null): void;
  decorateBgImg(sprite: GameSprite | null): void;
  onBtnHelpTap(): void;
}

/** Creates the base classes of pages, used as `bind(ActivityBaseView<typeof signIn>, { … })`. */
export function activityPage<B extends AnyClass<BaseView>>(
  Base: B,
): abstract new <R extends AnyRule>() => InstanceType<B> & ActivityPage<R> {
  abstract class Page extends Base implements ActivityPage<AnyRule> {
    declare readonly takes: ActivityPage<AnyRule>["takes"];
    /** Unless a page says otherwise, its prefab is named as its class. */
    override skinName = `activity/prefabs/views/${ClassUtils.getClassName(this)}`;
    code = 0;
    hasNewData = true;
    readonly busyText: string = "";
    readonly blocksWindow: boolean = false;
    readonly skipsRewardPopUp: boolean = false;
    readonly buysOne: boolean = false;
    #drawnData: unknown;
    #timer = 0;
    #isShown = false;
    /** Whether the activity was open at the last drawing. */
    #wasOpen = false;
    readonly #requests = new PageRequests(this, () => this.#isShown, () => this.#redraw());

    get info(): ActivityInfo | undefined {
      return ActivityModule.Ins.getInfo(this.code);
    }

    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    get config(): any {
      return ActivityModule.Ins.configOf(this.code);
    }

    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    get data(): any {
      return ActivityModule.Ins.contextOf(this.code)?.data;
    }

    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    get rows(): any[] {
      return ActivityModule.Ins.contextOf(this.code)?.rows ?? [];
    }

    heldNum(type: number, code: number): number {
      return ActivityModule.Ins.contextOf(this.code)?.held(type, code) ?? 0;
    }

    get isBusy(): boolean {
      return this.#requests.isBusy;
    }

    draw(): void {}

    override initRunData(data?: { activityCode?: number }): void {
      super.initRunData(data);
      this.#turnTo(data?.activityCode);
    }

    override updateView(data?: { activityCode?: number }): void {
      super.updateView(data);
      this.#turnTo(data?.activityCode);
      const { root } = this;
      const parts = [...root.getComponentsInChildren(ActivityHead), ...root.getComponentsInChildren(PageGuest)];
      for (const part of parts) part.data = this.code;
      this.#redraw();
    }

    override addEvents(): void {
      super.addEvents();
      const { DATA_UPDATE, ROWS_UPDATE } = ActivityModuleEventType;
      this.listen(ActivityModule.Ins, [DATA_UPDATE, ROWS_UPDATE], this.#onDataUpdate);
      this.listen(CommonModule.Ins, CommonModuleEventType.CloseCommonRewardView, () => this.#requests.onRewardPopUpClosed());
      if (this instanceof BasePanel) {
        this.listen(CommonModule.Ins, CommonModuleEventType.ItemAccessJump, () => UIMgr.Ins.isOpenAndShowed(this.name) && this.close());
      }
      // A held reward counts as a running game, so that no notice gives the result away.
      this.undo(registerGame(() => this.#requests.holdsReward));
      this.#isShown = true;
      this.undo(() => {
        this.#isShown = false;
        this.#leave();
      });
    }

    /** Without data, only the buttons that leave the page work. */
    protected override onPress(button: Component, act: () => void): void {
      const isExit = act === this.close || act === this.quit;
      super.onPress(button, () => {
        if (isExit || ActivityModule.Ins.contextOf(this.code)) act.call(this);
      });
    }

    /** Also redraws for activities that light this one's red dot. */
    #onDataUpdate(event: number, [changed]: EventArgs): void {
      const codes = [changed].flat() as number[];
      const isOwn = codes.includes(this.code);
      if (isOwn && event === ActivityModuleEventType.DATA_UPDATE) this.#requests.onDataUpdate();
      const dot = NoticeType.makeActivityType(this.code);
      if (isOwn || codes.some((code) => ActivityConfig.Ins.getConfig(code)?.parentDots?.includes(dot))) this.#redraw();
    }

    #redraw(): void {
      if (!this.#isShown || this.#requests.keepsOldData) return;
      const isOpen = ActivityModule.Ins.isOpen(this.code);
      // Closes a panel whose activity has ended; a window turns to another page.
      if (this.#wasOpen && !isOpen && this instanceof BasePanel) return this.close();
      this.#wasOpen = isOpen;
      if (!ActivityModule.Ins.contextOf(this.code)) return;
      const data: unknown = ActivityModule.Ins.getData(this.code);
      this.hasNewData = this.#drawnData !== data;
      this.#drawnData = data;
      if (this.hasNewData) ActivityModule.Ins.markSeen(this.code);
      this.draw();
    }

    #turnTo(code = this.code): void {
      if (code === this.code) return;
      this.#leave();
      this.code = code;
    }

    #leave(): void {
      this.#drawnData = undefined;
      this.#wasOpen = false;
      this.#requests.leave();
      this.stopTimer();
    }

    // Requests

    operate(args: object, onReward?: (reward: HeldReward) => void): SentRequest | undefined {
      return this.isBusy ? undefined : this.#requests.send(args, onReward);
    }

    claim(row?: Row, onReward?: (reward: HeldReward) => void, extraArgs?: object): void {
      const args = { ...extraArgs, ...(row?.args ?? { code: row?.id ?? 0 }) };
      const code = row?.activity ?? this.code;
      if (row?.isAd) ActivityModule.Ins.claimByAd({ code, jsonArgs: JSON.stringify(args) });
      else if (!this.isBusy) this.#requests.send(args, onReward, { code, isClaim: !row?.isOperation });
    }

    whenDataArrives(reward: HeldReward, animate: (data: unknown, previousData: unknown) => void): void {
      this.#requests.whenDataArrives(reward, animate);
    }

    applyShownData(data: unknown): void {
      this.#requests.applyShownData(data);
    }

    buy(row: Row, num = 1): void {
      if (row.goods) activityPorts.purchase(row, ActivityModule.Ins.getInfo(row.activity ?? this.code)!);
      else if (row.isAd) this.claim(row);
      else {
        const args = row.args ?? { id: row.id };
        if (canPay(multiply(row.costs ?? [], num))) this.operate({ ...args, num });
      }
    }

    askExchange(row: Row): void {
      const { rewards = [], shown = rewards, costs = [], remaining = 1 } = row;
      if (this.isBusy || !canPay(costs)) return;
      if (shown.length > 1) return this.askFirst({ cost: costs, costTips: i18n("兑换？") }, () => this.buy(row));
      openScreen(Actview88UseView, {
        activityCode: this.code, rewards: shown, ext: costs, max: remaining, key: 0, showResourseBar: true,
        bottom_tips: i18n`剩余兑换次数${remaining}`,
        buyFun_Actview88UseView: (count) => this.buy(row, count),
      });
    }

    askFirst(...[question, act, layer]: Parameters<typeof askFirst>): void {
      const { code } = this;
      const options = typeof question === "string" ? { commonTips: question } : question;
      askFirst({ ...options, isDue: () => ActivityModule.Ins.isOpen(code) && options.isDue?.() !== false }, act, layer);
    }

    tap(row: Row | undefined): void {
      if (!row) return;
      const { status, jumpId = 0, costs = [] } = row;
      if (status === Status.AVAILABLE) this.claim(row);
      else if (status === Status.CANBUY && costs.length && !this.buysOne) this.askExchange(row);
      else if ([Status.CANBUY, Status.UNAVAILABLE_BUY, Status.GO_RECHARGE].includes(status)) this.buy(row);
      else if (status === Status.RECEIVED) PopMgr.Ins.show(i18n("已领取"));
      else if (status === Status.HASBUY) PopMgr.Ins.show(row.goods ? i18n("已购买") : i18n("已兑换"));
      else if (!jumpId) PopMgr.Ins.show(i18n("未满足条件"));
      else leadTo(jumpId);
    }

    linkActivity(button: GameButton, code: number, go = (): void => ActivityModule.Ins.openViewByCode(code)): void {
      this.onPress(button, go);
      this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.makeActivityType(code), button.node, { scale: 0.6, x: 54, y: 20 }));
    }

    // Texts and pictures

    getLang(key: string): string {
      return ActivityModule.Ins.getLang(key);
    }

    getHelpLang<T>(value: T): T {
      return ActivityModule.Ins.getHelpLang(value);
    }

    decorateTimer(label: GameLabel): void {
      this.stopTimer();
      // Read each time, since the activity may start again.
      const end = (): number => ActivityModule.Ins.getActivityEndDt(this.code);
      label.node.active = end() > 0;
      if (!end()) return;
      const tick = (): void => {
        label.string = TimerManager.Ins.getFormatBySecond2(end() - TimerManager.Ins.getServerTime());
      };
      tick();
      this.#timer = TimeMgr.Ins.callInterval(1, tick);
    }

    stopTimer(): void {
      TimeMgr.Ins.remove(this.#timer);
      this.#timer = 0;
    }

    decorateTitle(label: GameLabel): void {
      const look = ActivityConfig.Ins.getActivityImg(this.code);
      if (look) label.string = look.des_title;
    }

    decorateBanner(label: GameLabel): void {
      const { des_banner = "", des_title = "" } = ActivityConfig.Ins.getActivityImg(this.code) ?? {};
      label.string = des_banner || des_title;
    }

    decorateTitleImg(sprite: GameSprite | null): void {
      const [name] = ActivityConfig.Ins.getActivityImg(this.code)?.img_title ?? [];
      if (sprite && name) sprite.source = `ext_ui/activity/title/${name}`;
    }

    decorateBgImg(sprite: GameSprite | null): void {
      const [name] = ActivityConfig.Ins.getActivityImg(this.code)?.img_bg ?? [];
      if (sprite && name) sprite.source = `ext_ui/activity/background/${name}`;
    }

    onBtnHelpTap(): void {
      openScreen("CommonRulerHelperView", { moduleId: ActivityModule.Ins.getActivityModuleId(this.code) });
    }
  }
  return Page as never;
}
