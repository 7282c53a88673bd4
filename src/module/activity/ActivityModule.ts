import { type ActivityImgLO, ActivityLangLO } from "@/config/activity";
import { UnlockLO } from "@/config/system";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { sessionQuery } from "@/core/agent/sessionQuery";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GeneralConfig, type RewardRecord } from "@/core/config/GeneralConfig";
import { ACTIVITY_ENTRANCE as Entrance, ActCodeEnum, ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { jumpPorts } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { newUnlockResult, UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { type AdRecord, SDKMgr, SDKMgrEvents, sdkPorts } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import type { BaseView } from "@/core/view/BaseView";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { Json } from "@/extension/basecore/Json";
import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { type Asked, Outcome } from "@/extension/socket/Asked";
import type { Fill } from "@/extension/socket/fields";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { ExclusiveGroup, MutuallyExclusiveViewOrder, UILayerType } from "@/extension/view/ViewEnums";
import {
  type ActivityBaseInfo_Activity_S2C as BaseInfo, type DoCommonOperationR_Activity_S2C as Operated, EActivityType_Activity_Enum as Act,
} from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Module, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { ActivityProxy } from "@/proxy/proxy/ActivityProxy";
import { type CardConfig, cardDays } from "@/rules/activity/card";
import type { AnyRule, Row, Seen } from "@/rules/activity";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ownRows } from "@/rules/rows";
import { battleKind } from "../battle/battleKind";
import { isActivityOpen } from "../battle/BattleModule";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { claimInstall } from "../common/links";
import { openScreen } from "../common/openScreen";
import { getResourceBarWay } from "../common/ResourceBarConfig";
import { OnRewardGetOrderType, OrderCommendType } from "../common/types/OrderCommend";
import { HangUpModule, HangUpModuleEventType } from "../hangup/HangUpModule";
import { MainBtnConfig } from "../main/MainBtnConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { TaskModule } from "../task/TaskModule";
import type { ActEntranceBgColor } from "./ActEntranceBgColor";
import { ActivityConfig, type Registered } from "./ActivityConfig";
import { ActivityModuleEventType as Event } from "./ActivityModuleEventType";
import { Offers } from "./Offers";
import { Posters } from "./Posters";
import { addEntranceButtons, addGiftButtons } from "./runtimeButtons";

export { Event as ActivityModuleEventType };

/** A run of an activity. Its settings, like the player's data, have a shape of their own in each activity. */
export interface ActivityInfo {
  code: number;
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

/** What a request asks of an activity. */
export interface Operation {
  code: number;
  /** An object as JSON. */
  jsonArgs?: string;
}

/** The red dots that stand for several. */
const dots: readonly [parent: number, children: readonly number[]][] = [
  [NoticeType.Limit_Activities, [Entrance.CYCLE, Entrance.HEFU].map(NoticeType.makeActivityEntranceType)],
  [NoticeType.RefluxAct, [NoticeType.makeActivityEntranceType(Entrance.REFLUXACT)]],
  [
    NoticeType.Entrance_Arrow,
    [
      NoticeType.Limit_Activities, NoticeType.makeActivityEntranceType(Entrance.FIX), NoticeType.makeActivityType(Act.SevenLoginDay),
      NoticeType.RefluxAct,
    ],
  ],
  [NoticeType.COMMUNITY_WELFARE_ENTRANCE, [NoticeType.COMMUNITY_WELFARE_SIGN, NoticeType.COMMUNITY_WELFARE_TASK]],
];

/** So many activities' data are asked for at once. */
const BATCH = 40;
const EXTREME_BATTLES: readonly number[] = [
  Act.ExtremeBattle, Act.HalloweenBattle, Act.LanternExtremeBattle, ActCodeEnum.Act9027, ActCodeEnum.Act10027, ActCodeEnum.Act11027,
];
const AD = "DailyGiftActivityReward";
/** Seconds between two looks at dots that depend on the time. */
const MINUTE = 60;

export const activityPorts = {
  /** The item that pays for goods, where bars show it. */
  vouchers: port((): number => 0),
  /** Sells a row of an activity for money. */
  purchase: port((_row: Row, _of: ActivityInfo): void => {}),
  /** What goods cost, as the player reads it; nothing while the list of goods is missing. */
  price: port((_goods: number): string => ""),
};

/** The activities that run for a time. */
@MVCRegister
export class ActivityModule extends BaseModule {
  static get Ins(): ActivityModule {
    return ins(ActivityModule);
  }

  declare readonly events: {
    [Event.INFO_UPDATE]: [code: number];
    [Event.INFOS_UPDATE]: [];
    [Event.DATA_UPDATE]: [code?: number, before?: ActivityData];
    [Event.ON_OPE_CB]: [args: EventArgs, reply: Operated];
    [Event.SHOW_TRIGGER_GIFT]: [];
    [Event.CHANGE_ENTR_BG_COLOR]: [colour: ActEntranceBgColor];
    [Event.UPDATE_ENTR_VIEW]: [];
    [Event.BLOCkVIEW]: [isBlocked?: boolean];
    [Event.BLOCkVIEW_LIST]: [isBlocked?: boolean];
    [Event.CHANGECOST]: [code?: number];
    [Event.UPDATA_ACT412_HERO_ITEM]: [index: number];
    [Event.UPDATA_ACT412_Trans_Success]: [pair: { oldHero: Hero; newHero: Hero }];
    [Event.UPDATA_ACT419_CONFIRM_HERO]: [choice: { index: number; hero: Hero }];
    [Event.UPDATA_ACT27_FIGHT_VEC]: [rise: readonly number[]];
    [Event.ROWS_UPDATE]: [code: number];
  };

  override readonly moduleId = Module.Activity;
  override readonly isDaily = true;
  /** Their data are asked for by their pages. */
  readonly exclusiveGetDataCodes: readonly number[] = [Act.Redeem];
  /** A new day's data are on their way. */
  onNewDayGettingData = false;
  private readonly infos = new Map<number, ActivityInfo>();
  private readonly datas = new Map<number, ActivityData>();
  /** Whose data have come since the login or midnight. */
  private readonly delivered = new Set<number>();
  /** Which activities depend on how much of something the player holds. */
  private readonly watched = new Map<string, Set<number>>();
  private readonly offers = new Offers();
  readonly posters = new Posters();
  private readonly runtimeData = new Map<number | string, unknown>();
  /** The rune to be replaced, what takes its place, and the attribute chosen for that. */
  actOriginRuneUuid = "";
  actTargetRuneCode = 0;
  actSelectAttr = 0;
  private buttonsChange = false;
  private adClaim: Operation | undefined;
  private cancelEnd = (): void => {};
  /** Gifts that something has just set off, until the player has seen them: by heroes and the like, and by the player's level. */
  private readonly triggered = { hero: [] as string[], playerLevel: [] as string[] };

  // What runs

  /** The server's whole list; then all data are asked for. */
  setInfos(infos: Iterable<Fill<BaseInfo>>): void {
    this.infos.clear();
    for (const info of infos) this.keep(info);
    for (const code of this.datas.keys()) {
      if (this.infos.has(code)) continue;
      this.datas.delete(code);
      NoticeMgr.Ins.updateNotice(NoticeType.makeActivityType(code));
    }
    this.awaitEnd();
    this.dispatchEvent(Event.INFOS_UPDATE);
    this.refreshButtons();
    this.askDatas([...this.infos.keys()].filter((code) => !this.exclusiveGetDataCodes.includes(code)));
  }

  updateInfo(info: Fill<BaseInfo>): void {
    this.keep(info);
    this.awaitEnd();
    this.dispatchEvent(Event.INFO_UPDATE, info.code!);
    this.refreshButtons();
  }

  /** Settings come as one or the other. */
  private keep({ code = 0, config, content, ...info }: Fill<BaseInfo>): void {
    this.infos.set(code, { ...info, code, config: Json.parse(config || content), content });
    const key = NoticeType.makeActivityType(code);
    NoticeMgr.Ins.registerCB(key, () => this.isNoticed(code));
    const entry = ActivityConfig.Ins.getConfig(code);
    const entrance = this.getActEntranceByCode(code);
    if (entrance > 0 && entry?.view) NoticeMgr.Ins.setChildType(NoticeType.makeActivityEntranceType(entrance), key);
    for (const parent of entry?.under ?? []) NoticeMgr.Ins.setChildType(parent, key);
    const other = entry?.litBy?.(this.infos.get(code)!.config, code);
    if (other) NoticeMgr.Ins.setChildType(key, NoticeType.makeActivityType(other));
  }

  /** By lists: requests that time out one by one would end the link. */
  private askDatas(codes: number[]): void {
    this.offers.gather();
    let waiting = Math.ceil(codes.length / BATCH);
    const done = (): void => {
      if (--waiting > 0) return;
      this.onNewDayGettingData = false;
      this.offerPosters();
      this.offers.choose();
      this.refreshButtons();
    };
    if (!waiting) done();
    while (codes.length) ActivityProxy.Ins.GetCommonActivityInfoListRequest({ codes: codes.splice(0, BATCH) }).ended(done);
  }

  // The player's data

  setData(code: number, data: ActivityData): void {
    if (!data || !code || SDKMgr.Ins.isModuleBlock(Module.Activity)) return;
    const isFirst = !this.delivered.has(code);
    const before: ActivityData = isFirst ? undefined : this.datas.get(code);
    this.delivered.add(code);
    this.datas.set(code, data);
    this.ask(code, (entry, seen) => entry.onDataUpdate?.(seen, before));
    NoticeMgr.Ins.updateNotice(NoticeType.makeActivityType(code));
    addGiftButtons(code);
    this.refreshButtons();
    this.dispatchEvent(Event.DATA_UPDATE, code, before);
    this.considerOffer(code, isFirst);
  }

  private considerOffer(code: number, isFirst = false): void {
    const offer = this.isOpen(code) && !this.isViewHasOpen(code) && this.ask(code, (entry, seen) => entry.offer?.(seen));
    const { view, offerView = view } = ActivityConfig.Ins.getConfig(code) ?? {};
    if (!offer || !offerView) return;
    this.offers.consider(`Act${code}`, ClassUtils.getClassName(offerView), offer, isFirst, () => {
      if (offerView === view) this.openViewByCode(code);
      else UIMgr.Ins.open(offerView, UILayerType.View, { activityCode: code, isGo: true });
    });
  }

  /** Asks a hook, once there are data. One that can't make anything of them leaves the other activities alone. */
  private ask<T>(code: number, hook: (entry: Registered, seen: Seen<AnyRule>) => T): T | undefined {
    const seen = this.seen(code);
    try {
      return seen && hook(ActivityConfig.Ins.getConfig(code)!, seen);
    } catch (error) {
      this.logError(`activity ${code} has settings or data of another shape`, error);
      return undefined;
    }
  }

  /** Of all that run, open or not. */
  get codes(): Iterable<number> {
    return this.infos.keys();
  }

  getInfo(code: number): ActivityInfo | undefined {
    return this.infos.get(code);
  }

  getData(code: number): ActivityData | undefined {
    return this.datas.get(code);
  }

  /** An activity as its rule sees it; none before its data have come, or for another rule than the one named. */
  seen<R extends AnyRule>(code: number, rule?: R): Seen<R> | undefined {
    const [info, data, entry] = [this.infos.get(code), this.datas.get(code), ActivityConfig.Ins.getConfig(code)];
    if (!info || !data || !entry || (rule && rule !== entry.rule)) return undefined;
    return {
      code,
      config: info.config,
      data,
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

  /** Whoever has asked hears of changes. */
  private held(type: number, id: number, code: number): number {
    const key = `${type},${id}`;
    let codes = this.watched.get(key);
    if (!codes) {
      this.watched.set(key, (codes = new Set()));
      getResourceBarWay(type, id).addEvent(this, () => this.recheck(this.watched.get(key)!));
    }
    codes.add(code);
    return EntityDataLoader.Ins.getDataLoaderByTypeCode(type, id)?.heldNum ?? 0;
  }

  // Whether it's open

  isOpen(code: number): boolean {
    return this.isRunning(code) && !this.isLocked(code);
  }

  private isRunning(code: number): boolean {
    const { endDt } = this.infos.get(code) ?? { endDt: -1 };
    if ((endDt && endDt < TimerManager.Ins.getServerTime()) || SDKMgr.Ins.isModuleBlock(Module.Activity)) return false;
    return !ActivityConfig.Ins.getConfig(code)?.isOpen || !!this.ask(code, (entry, seen) => entry.isOpen!(seen));
  }

  /** Those that wait for a day of the server only seem locked: the server lists them once it has come. */
  private isLocked(code: number): boolean {
    const id = this.getActivityModuleId(code);
    return UnlockLO.get(id)?.lockType !== UnlockType.ServerOpenDay && !UnlockMgr.Ins.checkPass(id).allow;
  }

  getActivityModuleId(code: number): number {
    return 100000 + code;
  }

  private isNoticed(code: number): boolean {
    const isAvailable = ({ status }: Row): boolean => status === Status.AVAILABLE;
    return this.isOpen(code) && !!this.ask(code, (entry, seen) => entry.noticeFunc?.(seen) ?? seen.rows.some(isAvailable));
  }

  /** Something has changed on which activities depend beside their data. */
  recheck(codes: Iterable<number> = this.infos.keys()): void {
    for (const code of codes) {
      NoticeMgr.Ins.updateNotice(NoticeType.makeActivityType(code));
      this.dispatchEvent(Event.ROWS_UPDATE, code);
    }
  }

  /** What has ended goes a second after its last one. */
  private awaitEnd(): void {
    this.cancelEnd();
    const now = TimerManager.Ins.getServerTime();
    const next = Math.min(...[...this.infos.values()].map(({ endDt = 0 }) => (endDt >= now ? endDt : Infinity)));
    if (next === Infinity) return;
    this.cancelEnd = TimerManager.Ins.at(next + 1, () => {
      this.awaitEnd();
      this.recheck();
      this.dispatchEvent(Event.INFOS_UPDATE);
      this.refreshButtons();
    });
  }

  // Entrances

  getActivityEndDt(code: number): number {
    return this.ask(code, (entry, seen) => entry.getEndDt?.(seen)) ?? this.infos.get(code)?.endDt ?? 0;
  }

  getActEntranceByCode(code: number): number {
    return ActivityConfig.Ins.getActivityImg(code)?.entrance || -1;
  }

  /** What an entrance lists: what is open, and what only its lock still closes. */
  getActivityImgByEntrance(entrance: Entrance): ActivityImgLO[] {
    const hasPage = (code: number): boolean => !!ActivityConfig.Ins.getConfig(code)?.view;
    const codes = [...this.infos.keys()].filter((code) => this.getActEntranceByCode(code) === entrance && hasPage(code));
    return codes.filter((code) => this.isRunning(code)).flatMap((code) => ActivityConfig.Ins.getActivityImg(code) ?? []);
  }

  /** An entrance stands until its last activity ends. */
  getEntranceEndDt(entrance: Entrance): number {
    return Math.max(0, ...this.getActivityImgByEntrance(entrance).map(({ id }) => this.getActivityEndDt(id)));
  }

  /** The hub looks at its buttons once, however much has changed. */
  private refreshButtons(): void {
    if (this.buttonsChange) return;
    this.buttonsChange = true;
    TimeMgr.Ins.callFew(() => {
      this.buttonsChange = false;
      HangUpModule.Ins.dispatchEvent(HangUpModuleEventType.updateActBtn);
    });
  }

  // What pages note until the player leaves the game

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

  /** A value whose texts stand under its own JSON. */
  getHelpLang<T>(value: T): T {
    const text = ActivityLangLO.get(JSON.stringify(value))?.value;
    return text === undefined ? value : (Json.parse(text) as T);
  }

  // Requests

  /** All that players do in activities. What is in `extra` comes back with the reply, which `done` gets before its reward counts. */
  doCommonOperation({ code, jsonArgs }: Operation, extra?: object, done?: (reply: Operated) => void): Asked {
    return ActivityProxy.Ins.DoCommonOperationRequest({ code, jsonArgs }, [{ ...extra, code, jsonArgs }, done]);
  }

  getCommonReward({ code, jsonArgs }: Operation, extra?: object, done?: (reply: Operated) => void): Asked {
    return ActivityProxy.Ins.GetCommonRewardRequest({ code, jsonArgs }, [{ ...extra, code, jsonArgs }, done]);
  }

  /** Claims what an advertisement pays for, once it has been watched. */
  claimByAd(operation: Operation): void {
    this.adClaim = operation;
    SDKMgr.Ins.watchAd(AD);
  }

  onOperated(reply: Operated, args: EventArgs): void {
    this.dispatchEvent(Event.ON_OPE_CB, args, reply);
    (args[1] as ((reply: Operated) => void) | undefined)?.(reply);
  }

  // Pages

  /** Opens an activity's page: a panel, or the window of its entrance. */
  openViewByCode(code: number, params?: object): void {
    const view = ActivityConfig.Ins.getConfig(code)?.view;
    if (!this.isRunning(code)) return PopMgr.Ins.show(i18n("活动未开启"));
    if (this.isLocked(code)) return void UnlockMgr.Ins.checkPass(this.getActivityModuleId(code), true);
    const data = { activityCode: code, ...params };
    if (!view) openScreen(`ActView${code}`, data);
    else if (ActivityConfig.Ins.isPanel(code)) UIMgr.Ins.open(view, UILayerType.View, data);
    else openScreen("ActEntranceView", { ...data, entrance: this.getActEntranceByCode(code) });
  }

  /** Whether the player sees an activity's page, alone or in a window. */
  isViewHasOpen(code: number): boolean {
    const view = ActivityConfig.Ins.getConfig(code)?.view;
    const panel = view && (UIMgr.Ins.getView(view) as { code?: number } | undefined);
    return panel?.code === code || UIMgr.Ins.getView<BaseView & { curActCode: number }>("ActEntranceView")?.curActCode === code;
  }

  // News of the player's deeds

  addTriggerGiftsHero(uuids: readonly string[]): void {
    this.triggered.hero.push(...uuids);
  }

  addTriggerGiftsPlayerlevel(uuids: readonly string[]): void {
    this.triggered.playerLevel.push(...uuids);
  }

  needShowTriggerGifts(): boolean {
    return Object.values(this.triggered).some(({ length }) => length) && this.isOpen(Act.TriggerGifts);
  }

  /** Opens the page with the gifts that are new. */
  showTriggerGifts(): void {
    if (!this.needShowTriggerGifts()) return;
    const { hero, playerLevel } = this.triggered;
    this.openViewByCode(Act.TriggerGifts, { uuids: [...playerLevel.splice(0), ...hero.splice(0)] });
  }

  /** Tells of the tasks that new data have finished, if their kinds are among those told. `progress` is by kind and task. */
  showTaskPop(code: number, doneBefore: readonly number[], progress: ReadonlyMap<number, ReadonlyMap<number, number>>): void {
    const told = ConfigMgr.getConstJson<number[]>("ActivityTipsTaskSubType") ?? [];
    for (const { id, title = "", key = 0, max = 0, status } of this.seen(code)?.rows ?? []) {
      const isTold = told.some((kind) => progress.get(kind)?.has(id));
      if (!isTold || status !== Status.AVAILABLE || doneBefore.includes(id)) continue;
      TaskModule.Ins.announce({ titleStr: i18n("任务完成"), descStr: this.getLang(title), curValue: key, maxValue: max });
    }
  }

  /** The month card runs. */
  get haveMonthCard(): boolean {
    const { config, content } = this.getInfo(Act.MonthCard) ?? {};
    const days = Number((Json.parse(content) as CardConfig | null)?.[1] ?? config?.[1] ?? 0);
    return cardDays(days, this.getData(Act.MonthCard)?.buyDt, TimerManager.Ins.getServerTime()) > 0;
  }

  /** It may spare the player the ads. */
  hasMonthCardAD(): boolean {
    return this.enableMonthCardAD() && this.haveMonthCard;
  }

  /** A card that spares them for good. */
  hasADCard(): boolean {
    return !!this.getData(Act.WholeLifeCard2092)?.isBuy;
  }

  /** The month card on offer would spare them. */
  enableMonthCardAD(): boolean {
    return this.getInfo(Act.MonthCard)?.config?.[6] === 1;
  }

  enableADCard(): boolean {
    return !!this.getInfo(Act.WholeLifeCard2092);
  }

  /** What each layer of an extreme battle brings. */
  getShowRewardList(code: number): { targetDesc: string; rewards: RewardRecord[]; isReceive: boolean }[] {
    return (this.seen(code)?.rows ?? []).map(({ id, rewards = [], status }) => ({
      targetDesc: i18n`第${id}关`, rewards: GeneralConfig.convertRewardList(rewards), isReceive: status === Status.RECEIVED,
    }));
  }

  // Posters

  /** Shows the poster of an entrance, or of an activity, once a day. A constant names it; it leads to `viewCla` rather than a page. */
  showEntranceView(of: number, constkey: string, isAct = false, viewCla?: string): void {
    const [, , effect, jumpCode = 0] = ConfigMgr.getConstJson<[string, string, string, number]>(constkey) ?? [];
    if (!effect) return;
    const poster = { ...(isAct ? { activityCode: of } : { entrance: of }), effect, jumpCode: Number(jumpCode), viewCla };
    this.offers.consider(constkey, "ActPLTView", { once: "day" }, false, () => this.posters.add(poster));
  }

  /** The poster on show is over; after "go" so are those behind it. */
  showNextPLT(clear = true): void {
    if (clear) this.posters.drop();
  }

  /** They take turns with what else opens by itself. */
  private offerPosters(): void {
    for (const { showPLTView, isOpenFunc } of Object.values(MainBtnConfig.BTN_CONFIG)) if (showPLTView && isOpenFunc()) showPLTView();
  }

  /** The page outside the game where the region's players buy vouchers. */
  openThridRecharge(): void {
    const site = AgentConfig.Ins.agent?.pages?.payment;
    // The address carries the player's token.
    if (!site?.startsWith("https:")) return PopMgr.Ins.show(i18n("敬请期待"));
    const domain = ZoneUtils.Ins.area === ZoneType.EN ? "eru" : "universal";
    SDKMgr.Ins.sdk.openURL(`${site}?domain_area=${domain}&oauth_token=${sessionQuery()}`, "system");
  }

  override onEnterGame(): void {
    for (const [parent, children] of dots) NoticeMgr.Ins.setChildType(parent, children);
    const { Group1 } = ExclusiveGroup;
    UIMgr.Ins.addMutuallyExclusive(Group1, ActivityConfig.Ins.offering, MutuallyExclusiveViewOrder.ActView);
    UIMgr.Ins.addMutuallyExclusive(Group1, ["ActPLTView"], MutuallyExclusiveViewOrder.ActViewPLT);
    UIMgr.Ins.addMutuallyExclusive(Group1, ["ActView428"], MutuallyExclusiveViewOrder.ActView428);
    const recheck = (): void => this.recheck();
    HangUpModule.Ins.addListener(HangUpModuleEventType.ChallengeInfoUpdate, () => {
      this.recheck();
      for (const code of this.infos.keys()) this.considerOffer(code);
    });
    CommonModule.Ins.addListener(CommonModuleEventType.UnlockTypeUpdate, recheck);
    for (const event of [PlayerModuleEventType.LevelUp, PlayerModuleEventType.VipExpUpdate]) PlayerModule.Ins.addListener(event, recheck);
    SDKMgr.Ins.addListener(SDKMgrEvents.AdWatchDone, (_event: number, [ad]: EventArgs) => {
      const { adClaim } = this;
      const { ad_position: place } = (ad ?? {}) as Partial<AdRecord>;
      // It pays also if its panel has closed meanwhile.
      if (place === ADV_FUNTION_NAME.DailyFloat) return void this.doCommonOperation({ code: Act.DailyAdvertising });
      if (!adClaim || place !== AD) return;
      this.adClaim = undefined;
      this.getCommonReward(adClaim);
    });
    battleKind(BattleType.EBattleTypeExtremeBattle, {
      name: i18n("惊魂挑战"),
      jumpFun: () => this.openViewByCode(EXTREME_BATTLES.find((code) => this.isOpen(code)) ?? Act.ExtremeBattle),
    });
    CommonModule.Ins.addOrderCommend(OrderCommendType.OnRewardGet, {
      order: OnRewardGetOrderType.TriggerGifts,
      judgeFunc: () => this.needShowTriggerGifts(),
      commendFunc: () => this.showTriggerGifts(),
    });
    this.addListener(Event.SHOW_TRIGGER_GIFT, () => this.showTriggerGifts());
    TimeMgr.Ins.callInterval(MINUTE, recheck);
    addEntranceButtons();
  }

  override askData(): void {
    this.onNewDayGettingData = !this.delivered.size && this.datas.size > 0;
    if (this.onNewDayGettingData) this.offers.renew();
    this.offers.gather();
    ActivityProxy.Ins.GetActivityListRequest().ended((outcome) => {
      if (outcome === Outcome.Reply) return;
      this.onNewDayGettingData = false;
      this.offers.choose();
    });
  }

  /** The first data of the day are first ones again. */
  override onUpdateData(newDay: boolean): void {
    if (newDay) this.delivered.clear();
  }
}

jumpPorts.openActivity.fill((code) => ActivityModule.Ins.openViewByCode(code));
isActivityOpen.fill((code) => ActivityModule.Ins.isOpen(code));
claimInstall.fill(() => void ActivityModule.Ins.doCommonOperation({ code: Act.GameCommunityTask2, jsonArgs: JSON.stringify({ id: 1 }) }));
sdkPorts.adFree.fill(() => ActivityModule.Ins.hasMonthCardAD() || ActivityModule.Ins.hasADCard());
sdkPorts.adCard.fill(() => {
  if (ActivityModule.Ins.enableMonthCardAD()) return i18n("购买月卡可省去观看时间");
  return ActivityModule.Ins.enableADCard() ? i18n("购买免广告卡可省去观看时间") : "";
});
