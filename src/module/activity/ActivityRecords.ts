import { type ActivityImgLO, ActivityLangLO } from "@/config/activity";
import { UnlockLO } from "@/config/system";
import { GeneralConfig, type RewardRecord } from "@/core/config/GeneralConfig";
import { ActCodeEnum, type ACTIVITY_ENTRANCE as Entrance, ACTIVITY_ENTRANCE_MODULE } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { TimerManager } from "@/core/manager/TimerManager";
import { newUnlockResult, UnlockMgr } from "@/core/manager/UnlockMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Json } from "@/extension/basecore/Json";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import type { Fill } from "@/extension/socket/fields";
import {
  type ActivityBaseInfo_Activity_S2C as BaseInfo, type DoCommonOperationR_Activity_S2C as Operated, EActivityType_Activity_Enum as Act,
} from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Feature, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { type Card, card, cardDays, readCard, RUINS_CARD, type SentCard } from "@/rules/activity/card";
import {
  type ActivityContext, type AnyRule, configOf, type ConfigOf, type DataOf, isClaimable, withDefaults, withLists,
} from "@/rules/activity";
import { isAffordable } from "@/rules/activity/exchange";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ownRows } from "@/rules/rows";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { isUnlocked } from "../main/MainBtnConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import type { ActEntranceBgColor } from "./ActEntranceBgColor";
import { ActivityConfig, type Registered } from "./ActivityConfig";
import { ActivityModuleEventType as Event } from "./ActivityModuleEventType";
import type { LevelUp } from "./pass/passEntry";

/** A run of an activity. Its settings, like the player's data, have a shape of their own in each activity. */
export interface ActivityInfo {
  code: number;
  /** As the server sent them. `configOf` has them by name. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  config?: any;
  content?: string;
  startDt?: number;
  /** Its last second; 0 or none for no end. */
  endDt?: number;
  productName?: string;
}
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type ActivityData = any;

/** Activities whose settings are in `content` if a record has both `config` and `content`. */
const BY_CONTENT: readonly number[] = [
  Act.RechargeTargetDay, Act.MoonCakeEating, Act.TangYuanEating, Act.NewNormalDraw, Act.OverseasRecruit, Act.EnjoyPrivileges,
  Act.LimitTimeRanking, Act.Vouchers2, Act.OfflineFightCapRank, Act.DailyRecharge, RUINS_CARD, Act.UltimateJump, ActCodeEnum.Act5071,
  ActCodeEnum.Act6071, Act.Activity6017,
];

/** Cache key that tells whether the player has seen an activity's page today. */
const seenKey = (code: number): string => `SeenActivity${code}`;

/** The running activities with the player's data: which are open, which have a red dot, and to which entrance they belong. */
export class ActivityRecords extends BaseModule {
  declare readonly events: {
    [Event.INFO_UPDATE]: [code: number];
    [Event.INFOS_UPDATE]: [];
    [Event.DATA_UPDATE]: [code?: number, previousData?: ActivityData];
    [Event.ON_OPE_CB]: [args: EventArgs, reply: Operated];
    [Event.SHOW_TRIGGER_GIFT]: [];
    [Event.CHANGE_ENTR_BG_COLOR]: [colour: ActEntranceBgColor];
    [Event.UPDATE_ENTR_VIEW]: [];
    [Event.BLOCkVIEW]: [isBlocked?: boolean];
    [Event.BLOCkVIEW_LIST]: [isBlocked?: boolean];
    [Event.LANTERNPRAY_DATA_UPDATE]: [];
    [Event.CHANGECOST]: [code?: number];
    [Event.UPDATA_ACT412_HERO_ITEM]: [index: number];
    [Event.UPDATA_ACT412_Trans_Success]: [pair: { oldHero: Hero; newHero: Hero }];
    [Event.UPDATA_ACT419_CONFIRM_HERO]: [choice: { index: number; hero: Hero }];
    [Event.UPDATA_ACT27_FIGHT_VEC]: [levelUp: LevelUp];
    [Event.ROWS_UPDATE]: [codes: readonly number[]];
  };

  protected readonly infos = new Map<number, ActivityInfo>();
  /** The last second of the day that the server's list is for. */
  protected listedUntil = Infinity;
  protected readonly datas = new Map<number, ActivityData>();
  /** Activities whose data from the server has any fields, even zeros. Without a pass, for example, a pass activity's data is empty. */
  protected readonly codesWithData = new Set<number>();
  /** Activities by the item on whose number they depend. */
  private readonly codesByItem = new Map<string, Set<number>>();
  private readonly runtimeData = new Map<number | string, unknown>();

  /** The codes of all activities that run, open or not. */
  get codes(): Iterable<number> {
    return this.infos.keys();
  }

  getInfo(code: number): ActivityInfo | undefined {
    return this.infos.get(code);
  }

  getData(code: number): ActivityData | undefined {
    return this.datas.get(code);
  }

  /** Returns the player's data in an activity; until it has arrived, that of a player who has done nothing yet. */
  dataOf<R extends AnyRule>(code: number, rule: R): DataOf<R> {
    return withDefaults(this.contextOf(code)?.data ?? this.getData(code), rule.initialData) as DataOf<R>;
  }

  /** Returns the settings of a running activity by name; undefined if they have another shape. */
  configOf<R extends AnyRule>(code: number, rule = ActivityConfig.Ins.getConfig(code)?.rule as R | undefined): ConfigOf<R> | undefined {
    const info = this.infos.get(code);
    return info && rule && this.isolate(code, () => configOf(rule, info));
  }

  /** Whether the server's data for an activity isn't empty. */
  hasServerData(code: number): boolean {
    return this.codesWithData.has(code);
  }

  /** Returns the server's data with the fields that it has left out. */
  withDefaults(code: number, sent: unknown): ActivityData {
    return withDefaults(withLists(sent), ActivityConfig.Ins.getConfig(code)?.rule.initialData);
  }

  /**
   * Returns what an activity's rule works on; undefined without data, or if the activity has another rule than the given one. Reading its
   * `config` or `rows` computes them, and throws if settings or data have another shape.
   */
  contextOf<R extends AnyRule>(code: number, rule?: R): ActivityContext<R> | undefined {
    const info = this.infos.get(code);
    const entry = ActivityConfig.Ins.getConfig(code);
    const data: ActivityData = this.datas.get(code) ?? (entry?.hasNoData ? entry.rule.initialData : undefined);
    if (!info || data === undefined || !entry || (rule && rule !== entry.rule)) return undefined;
    return {
      code,
      get config() {
        return configOf(entry.rule, info) as ConfigOf<R>;
      },
      data: entry.externalData ? { ...(data as object), ...entry.externalData(data) } : data,
      now: TimerManager.Ins.getServerTime(),
      startDt: info.startDt ?? 0,
      endDt: info.endDt ?? 0,
      held: (type, id) => this.held(type, id, code),
      meets(kind, ...values) {
        const result = newUnlockResult();
        UnlockMgr.Ins.checkPassForInfo([kind, ...values], result);
        return result.allow;
      },
      tables: ownRows,
      get rows() {
        return entry.rule(this);
      },
    };
  }

  /** Returns how many of an item the player has. From then on the activity is updated when that changes. */
  private held(type: number, id: number, code: number): number {
    const key = `${type},${id}`;
    const loader = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, id);
    let codes = this.codesByItem.get(key);
    if (!codes) {
      codes = new Set();
      this.codesByItem.set(key, codes);
      loader?.watchHeldNum(() => this.refresh(this.codesByItem.get(key)!));
    }
    codes.add(code);
    return loader?.heldNum ?? 0;
  }

  /** Calls a hook if there is data. */
  protected callHook<T>(code: number, hook: (entry: Registered, context: ActivityContext<AnyRule>) => T): T | undefined {
    const context = this.contextOf(code);
    return context && this.isolate(code, () => hook(ActivityConfig.Ins.getConfig(code)!, context));
  }

  /** Logs an error in what an activity does, so that it doesn't affect other activities. */
  protected isolate<T>(code: number, act: () => T): T | undefined {
    try {
      return act();
    } catch (error) {
      this.logErrorOnce(`activity ${code} has settings or data of another shape`, error);
      return undefined;
    }
  }

  /** Settings come as `config`, as `content`, or as both. They are typed by hand: if they can't be read, the activity is left out. */
  protected setInfo({ code = 0, config, content, ...info }: Fill<BaseInfo>): void {
    const settings = BY_CONTENT.includes(code) ? content || config : config || content;
    this.isolate(code, () => {
      this.infos.set(code, { ...info, code, config: withLists(Json.parse(settings)), content: content || config });
      this.linkDot(code);
    });
  }

  /** Registers an activity's red dot. It also lights those of its entrance and `parentDots`, and is lit by that of `litBy`. */
  private linkDot(code: number): void {
    const dot = NoticeType.makeActivityType(code);
    NoticeMgr.Ins.registerCB(dot, () => this.isNoticed(code));
    const entry = ActivityConfig.Ins.getConfig(code);
    const entrance = this.getActEntranceByCode(code);
    if (entrance > 0 && entry?.view) NoticeMgr.Ins.setChildType(NoticeType.makeActivityEntranceType(entrance), dot);
    for (const parent of entry?.parentDots ?? []) NoticeMgr.Ins.setChildType(parent, dot);
    const litBy = this.isolate(code, () => entry?.litBy?.(code));
    if (litBy) NoticeMgr.Ins.setChildType(dot, NoticeType.makeActivityType(litBy));
  }

  // Whether it's open

  isOpen(code: number): boolean {
    return this.isRunning(code) && !this.isLocked(code);
  }

  /** An activity that ends at midnight may start again at once, so it counts as running until the new day's list has come. */
  protected isRunning(code: number): boolean {
    const info = this.infos.get(code);
    if (!info || SDKMgr.Ins.isModuleBlock(Feature.Activity)) return false;
    const now = Math.min(TimerManager.Ins.getServerTime(), this.listedUntil);
    if (info.endDt && info.endDt < now) return false;
    return !ActivityConfig.Ins.getConfig(code)?.isOpen || !!this.callHook(code, (entry, context) => entry.isOpen!(context));
  }

  /**
   * Locks that wait for a day of the server don't count: the server lists such activities only from that day on. Activities that the player
   * has paid for stay open, even if their lock changes.
   */
  protected isLocked(code: number): boolean {
    const id = this.getActivityModuleId(code);
    const passesLock = UnlockLO.get(id)?.lockType === UnlockType.ServerOpenDay || UnlockMgr.Ins.checkPass(id).allow;
    return !passesLock && !this.isPaidFor(code);
  }

  /** Whether the player has bought something here. A row with a `key` of 0 is marked as bought because he owned its content before. */
  private readonly isPaidFor = (code: number): boolean =>
    !!this.callHook(code, (_, { rows }) => rows.some(({ goods, status, key }) => goods && status === Status.HASBUY && key !== 0));

  getActivityModuleId(code: number): number {
    return 100000 + code;
  }

  private isNoticed(code: number): boolean {
    return this.isOpen(code) && !!this.callHook(code, (entry, context) => (entry.noticeFunc ?? this.isNoticedByDefault)(context));
  }

  /** The default for red dots: free rows and tries always count, other affordable rows until the player has seen the page that day. */
  private readonly isNoticedByDefault = ({ code, rows, held }: ActivityContext<AnyRule>): boolean => {
    const isSeen = !!UserCacheMgr.Ins.getTodayData(seenKey(code));
    return isAffordable({ held, rows: isSeen ? rows.filter((row) => row.isTry || isClaimable(row)) : rows });
  };

  /** Remembers for today that the player has seen an activity's page. */
  markSeen(code: number): void {
    if (UserCacheMgr.Ins.getTodayData(seenKey(code))) return;
    UserCacheMgr.Ins.saveTodayData(seenKey(code), true);
    NoticeMgr.Ins.updateNotice(NoticeType.makeActivityType(code));
    this.dispatchEvent(Event.UPDATE_ENTR_VIEW);
  }

  /** To be called when something that activities depend on beside their data has changed. */
  refresh(codes: Iterable<number> = this.infos.keys()): void {
    const changed = [...codes];
    // Windows draw their dots anew at the event.
    NoticeMgr.Ins.updateNotice(changed.map((code) => NoticeType.makeActivityType(code)));
    this.dispatchEvent(Event.ROWS_UPDATE, changed);
  }

  // Entrances

  getActivityEndDt(code: number): number {
    return this.callHook(code, (entry, context) => entry.getEndDt?.(context)) ?? this.infos.get(code)?.endDt ?? 0;
  }

  getActEntranceByCode(code: number): number {
    return ActivityConfig.Ins.getActivityImg(code)?.entrance || -1;
  }

  /** Returns the activities that an entrance lists: open ones and locked ones. */
  getActivityImgByEntrance(entrance: Entrance): ActivityImgLO[] {
    const hasPage = (code: number): boolean => !!ActivityConfig.Ins.getConfig(code)?.view;
    const codes = [...this.infos.keys()].filter((code) => this.getActEntranceByCode(code) === entrance && hasPage(code));
    return codes.filter((code) => this.isRunning(code)).flatMap((code) => ActivityConfig.Ins.getActivityImg(code) ?? []);
  }

  /** Whether an entrance's window can open: with only locked activities it would close at once. */
  isEntranceOpen(entrance: Entrance): boolean {
    const feature = ACTIVITY_ENTRANCE_MODULE[entrance];
    const isShown = !feature || isUnlocked(feature);
    return this.getActivityImgByEntrance(entrance).some(({ id }) => this.isOpen(id) && (isShown || this.isPaidFor(id)));
  }

  /** Returns the end of an entrance's last activity. */
  getEntranceEndDt(entrance: Entrance): number {
    return Math.max(0, ...this.getActivityImgByEntrance(entrance).map(({ id }) => this.getActivityEndDt(id)));
  }

  /** Returns when the newest activity of an entrance began. */
  getEntranceStartDt(entrance: Entrance): number {
    return Math.max(0, ...this.getActivityImgByEntrance(entrance).map(({ id }) => this.infos.get(id)?.startDt ?? 0));
  }

  // Notes of pages, kept until the player leaves the game

  getRuntimeData(key: number | string): unknown {
    return this.runtimeData.get(key);
  }

  setRuntimeData(key: number | string, value: unknown): void {
    this.runtimeData.set(key, value);
  }

  // Texts

  /** The text of a key, or the key itself. */
  getLang(key: string): string {
    return ActivityLangLO.get(key)?.value ?? key;
  }

  /** Returns the translation of a value, which is stored under the value's JSON. */
  getHelpLang<T>(value: T): T {
    const text = ActivityLangLO.get(JSON.stringify(value))?.value;
    return text === undefined ? value : (Json.parse(text) as T);
  }

  // Cards and battles

  /** Whether the player's month card is active. `content` has its days, `config` those on which it skips ads. */
  get haveMonthCard(): boolean {
    const sent = Json.parse(this.getInfo(Act.MonthCard)?.content) as SentCard | null;
    return this.isMonthCardOn(sent ? readCard(sent, Act.MonthCard) : this.configOf(Act.MonthCard, card));
  }

  /** Whether the player's month card skips ads. */
  hasMonthCardAD(): boolean {
    return this.enableMonthCardAD() && this.isMonthCardOn(this.configOf(Act.MonthCard, card));
  }

  private isMonthCardOn(monthCard: Card | undefined): boolean {
    if (!monthCard) return false;
    const { buyDt } = this.dataOf(Act.MonthCard, card);
    return cardDays(monthCard.days, buyDt, TimerManager.Ins.getServerTime()) > 0;
  }

  /** Whether the player has the card that skips ads for good. */
  hasADCard(): boolean {
    return this.dataOf(Act.WholeLifeCard2092, card).isBuy;
  }

  /** Whether the month card on offer skips ads. */
  enableMonthCardAD(): boolean {
    return !!this.configOf(Act.MonthCard, card)?.skipsAds;
  }

  enableADCard(): boolean {
    return !!this.getInfo(Act.WholeLifeCard2092);
  }

  /** Returns the rewards of an activity with stages, such as an extreme battle. `nameOf` names a stage. */
  getShowRewardList(
    code: number, nameOf = (id: number) => i18n`第${id}关`,
  ): { targetDesc: string; rewards: RewardRecord[]; isReceive: boolean }[] {
    return (this.contextOf(code)?.rows ?? []).map(({ id, rewards = [], status }) => ({
      targetDesc: nameOf(id), rewards: GeneralConfig.convertRewardList(rewards), isReceive: status === Status.RECEIVED,
    }));
  }
}
