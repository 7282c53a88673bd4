import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { afterGame } from "@/core/view/running";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "@/proxy/proto/GameDefProto";
import type {
  AOIMemberInfo_GuildFortress_S2C as Member, CheckInInfoR_GuildFortress_S2C as CheckInInfo,
  ContinueKillBroadcastP_GuildFortress_S2C as Streak,
  GetGuildMembersR_GuildFortress_S2C as Fighters, GetHistoryWinnersR_GuildFortress_S2C as Winners,
  GetPersonalFightRecordR_GuildFortress_S2C as FightRecords, GetRankInfoR_GuildFortress_S2C as Ranks,
  GetRoundTimeR_GuildFortress_S2C as RoundTime,
  GetWarFieldsInfoR_GuildFortress_S2C as WarField, GridInfo_GuildFortress_S2C as Grid, GuildDefeatedP_GuildFortress_S2C as Defeat,
  GuildMemberFightRecordR_GuildFortress_S2C as MemberRecords, ShutdownBroadcastP_GuildFortress_S2C as Shutdown,
  WarfieldActivityEndP_GuildFortress_S2C as WarResult,
} from "@/proxy/proto/GuildFortressProto";
import { EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { GuildFortressProxy } from "@/proxy/proxy/GuildFortressProxy";
import { type GameStateInfo, GuildFortressFightType, GuildFortressState, phaseAt } from "@/rules/guildFortress/phases";
import { GuildFortressBattlePlayerState as FighterState } from "@/rules/guildFortress/fighters";
import { battleKind } from "../battle/battleKind";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleShellView } from "../battle/view/BattleShellView";
import type { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { PopUp, whenHome } from "../common/homecoming";
import { openScreen } from "../common/openScreen";
import { GuildModule, GuildModuleEventType } from "../guild/GuildModule";
import { mailNames } from "../mail/mailText";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { GuildFortressBattleMgr } from "./battle/GuildFortressBattleMgr";
import { GuildFortressBattleEvent } from "./battle/GuildFortressBattleEnum";
import { GuildFortressModuleEventType as Event } from "./GuildFortressModuleEventType";
import { GuildFortressUtil } from "./GuildFortressUtil";

export { GuildFortressModuleEventType } from "./GuildFortressModuleEventType";

export type War = Pick<GuildFortressModule, "warFieldId" | "isMonth"> & { gameId: number };
/** Result of a war for the player's guild. Sometimes it's shown only after the next war has begun. */
export interface EndedWar extends War {
  result: WarResult;
  /** Data of the guild from the battle; none if the player hasn't seen that. */
  guild: GuildFortressBattleMgr["myGuildInfo"];
}
type Triples = [type: number, code: number, num: number][];

const CLOSED: GameStateInfo = { state: GuildFortressState.Close, serverStartDt: -1, serverEndDt: -1 };
const BATTLE_STATES = [GuildFortressState.FightWatch, GuildFortressState.FightProtect, GuildFortressState.FightNormal];
/** Storage key of the last round whose result the player has seen. */
const SEEN_RESULT_KEY = "GuildFortressResult";
const nowOfDevice = (): number => Math.floor(Date.now() / 1000);

/** The fortress war: its rounds, the participants, and the entry to the battle. */
@MVCRegister
export class GuildFortressModule extends BaseModule {
  static get Ins(): GuildFortressModule {
    return ins(GuildFortressModule);
  }

  declare readonly events: Carries<
    Event,
    {
      [Event.GetGuildMembersRResponse]: [reply: Fighters];
      [Event.GuildFortressRankDataReturn]: [gameId: number, rankType: number, ranks: Ranks];
      [Event.GetWarReportInfoList]: [reply: MemberRecords];
      [Event.GetPreViewInfo]: [reply: Winners];
      [Event.GetWarReportInfoListHistory]: [reply: MemberRecords];
      [Event.GetWarReportInfoPerson]: [reply: FightRecords];
    }
  >;

  override readonly moduleId = GuildFortressUtil.ModuleId;
  override readonly isDaily = true;
  gameStateInfo: Readonly<GameStateInfo> = CLOSED;
  warRoundInfo: RoundTime | undefined;
  curFightType = GuildFortressFightType.None;
  warResult: WarResult | undefined;
  /** Whether the player fights in this war. */
  isPlayerRegister = false;
  /** Whether the battle's screen has announced each phase. */
  GuildFortressShowFightProtectTips = false;
  GuildFortressShowFightNormalTips = false;
  /** Whether that screen shows the list of marches. */
  isListOpen = true;
  /** Speed of zooming with two fingers. Higher is slower. */
  GuildFortressTouch = 20_000;
  GuildFortressMapShowPos = false;
  readonly checkInInfoDic = new Map<GuildFortressFightType, CheckInInfo>();
  private readonly ranks = new Map<string, { dt: number; data: Ranks }>();
  private readonly state = { isGuildRegister: false, warFieldId: 0, autoCheckInState: false, warOpen: false };
  /** Key of the war and guild for which `isPlayerRegister` is known. */
  private registrationKey = "";
  /** The last round whose result has arrived. */
  private lastResultRound: number | undefined;
  private readonly alarm = new Alarm();

  // Constants

  private readonly constant = (name: string): number => ConfigMgr.getConstValue(`GuildFortress${name}`);
  private readonly costs = (name: string): Triples => ConfigMgr.getConstJson(`GuildFortress${name}`) ?? [];

  get isMonth(): boolean {
    return this.curFightType === GuildFortressFightType.Month;
  }
  get rebornCost(): Triples {
    return this.costs("RecoverCost");
  }
  get oneGirdMoveCostTime(): number {
    return this.constant("MoveTime");
  }
  get attackPlayerCostPower(): number {
    return this.constant("FightCostPowerPVP");
  }
  get attackBuildCostPower(): number {
    return this.constant("FightCostPowerPVE");
  }
  get attackPlayerCostTime(): number {
    return this.constant("FightCD");
  }
  get attackBuildCostTime(): number {
    return this.constant("FightPVECD");
  }
  get homeProtectTime(): number {
    return this.constant(this.isMonth ? "MonthFightProtectInterval" : "FightProtectInterval");
  }
  get speedUpCost(): Triples {
    return this.costs("MoveSpeedUpCost");
  }
  get speedUpTimeReduce(): number {
    return this.constant("MoveSpeedUpPercent");
  }
  get mapPath(): string {
    return `guildFortress/maps/${ConfigMgr.getConstValue<string>(this.isMonth ? "GuildFortressMonthMapName" : "GuildFortressMapName")}`;
  }
  get registerMemberNeed(): number {
    return this.constant("EntryLimitMemberCount");
  }
  get registerFightNeed(): number {
    return this.constant("EntryLimitCapability");
  }
  get registerSignNeed(): number {
    return this.constant("EntryLimitSign");
  }
  get fightMaxPower(): number {
    return this.constant("Power");
  }
  get fightMaxLife(): number {
    return this.constant("Lifes");
  }
  get rebornTime(): number {
    return this.constant("RecoverTime");
  }
  get speedUpProtectTime(): number {
    return this.constant("MoveSpeedUpNeedTime");
  }
  get watchFightTime(): number {
    return this.constant("PreviewWarfieldTime");
  }
  get warShowInfoTime(): number {
    return this.constant("TipsLastTime");
  }
  get continueKillStateMinKillNum(): number {
    return (ConfigMgr.getConstJson<number[]>("GuildFortressFightBroadcastContinueKill") ?? [])[0] ?? Infinity;
  }
  /** Item that stands for a fighter's energy. */
  get powerItem(): BaseEntityDataLoader | undefined {
    return EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, 34400005);
  }
  get warMatchTime(): number {
    return this.isMonth ? 0 : this.constant("MatchTime");
  }

  // Server data of the round

  get curGameId(): number {
    return this.warRoundInfo?.gameId ?? 0;
  }
  get isGuildRegister(): boolean {
    return this.state.isGuildRegister;
  }
  set isGuildRegister(value: boolean) {
    this.setState("isGuildRegister", value, Event.GuildRegisterChange);
  }
  get warFieldId(): number {
    return this.state.warFieldId;
  }
  set warFieldId(value: number) {
    this.setState("warFieldId", value, Event.WarFieldIdUpdate);
  }
  get autoCheckInState(): boolean {
    return this.state.autoCheckInState;
  }
  set autoCheckInState(value: boolean | undefined) {
    this.setState("autoCheckInState", !!value, Event.AutoCheckInStateUpdate);
  }
  get warOpen(): boolean {
    return this.state.warOpen;
  }
  set warOpen(value: boolean | undefined) {
    this.setState("warOpen", !!value, Event.WarOpenStateUpdate);
  }

  private setState<K extends keyof GuildFortressModule["state"]>(
    name: K, value: GuildFortressModule["state"][K],
    event: typeof Event["GuildRegisterChange" | "WarFieldIdUpdate" | "AutoCheckInStateUpdate" | "WarOpenStateUpdate"],
  ): void {
    if (this.state[name] === value) return;
    this.state[name] = value;
    this.dispatchEvent(event);
  }

  get curFightRegisterGuildList(): List<Guild> {
    return this.checkInInfoDic.get(this.curFightType)?.info ?? new List();
  }
  get monthRegisterGuildList(): List<Guild> {
    return this.checkInInfoDic.get(GuildFortressFightType.Month)?.info ?? new List();
  }

  override askData(): void {
    if (GuildModule.Ins.isJoinGuild) GuildFortressProxy.Ins.GetRoundTimeRequest();
  }

  updateRoundInfo(round: RoundTime): void {
    this.warRoundInfo = round;
    const { None, Month, Week } = GuildFortressFightType;
    const currentRound = this.curGameId ? [...(round.roundInfos ?? [])].find(({ gameId }) => gameId === this.curGameId) : undefined;
    if (!currentRound) this.curFightType = None;
    else this.curFightType = currentRound.isMonth ? Month : Week;
    this.dispatchEvent(Event.FightTypeUpdate);
    this.updateGameState();
    this.dispatchEvent(Event.RoundInfoUpdate);
    this.getCurGameCheckInInfo();
    const knownResults = [this.lastResultRound, UserCacheMgr.Ins.getBaseTypeData<number>(SEEN_RESULT_KEY)];
    if (round.ended && !knownResults.includes(round.ended.gameId)) this.showResult(round.ended);
  }

  /** Updates the current phase. It's called again when the phase ends. */
  private updateGameState(): void {
    this.alarm.stop();
    const now = TimerManager.Ins.getServerTime();
    const waits = { match: this.warMatchTime, watch: this.watchFightTime, protect: this.homeProtectTime };
    const { stateInfos } = this.warRoundInfo ?? {};
    if (!stateInfos?.length) return;
    const next = phaseAt(now, stateInfos, waits);
    if (!next) return this.logError("找不到战斗阶段时间数据");
    const old = this.gameStateInfo;
    if (next.serverEndDt > now) this.alarm.set(next.serverEndDt, () => this.updateGameState());
    if (next.state === old.state && next.serverStartDt === old.serverStartDt && next.serverEndDt === old.serverEndDt) return;
    this.gameStateInfo = next;
    this.dispatchEvent(Event.GameStateChange);
    if (next.state !== old.state) this.enterPhase(next.state, old.state);
  }

  private enterPhase(newPhase: GuildFortressState, oldPhase: GuildFortressState): void {
    const { Register, MatchWatch, FightWatch, FightNormal, FightEnd } = GuildFortressState;
    // A device that has slept may have skipped a phase.
    const hasReached = (phase: GuildFortressState): boolean => oldPhase < phase && newPhase >= phase;
    if (hasReached(Register) || hasReached(MatchWatch)) this.getCurGameCheckInInfo();
    if (hasReached(FightWatch)) this.requestField();
    if (newPhase === FightNormal) GuildFortressBattleMgr.Ins.onFightProtectEnd();
    if (newPhase === FightEnd) GuildFortressBattleMgr.Ins.onFightEnd();
  }

  getCurGameCheckInInfo(): void {
    GuildFortressProxy.Ins.CheckInInfoRequest({ isMonth: this.isMonth }, [this.curFightType]);
  }

  updateCheckInInfo(info: CheckInInfo, fightType: GuildFortressFightType): void {
    this.checkInInfoDic.set(fightType, info);
    if (fightType === this.curFightType) {
      this.isGuildRegister = !!info.isCheckIn;
      this.warFieldId = info.warfieldId ?? 0;
      this.autoCheckInState = info.isAutoCheckIn;
      this.warOpen = info.isOpenWarZone;
    }
    this.dispatchEvent(Event.RegisterGuildListUpdate);
    this.requestField();
    this.requestFighters();
  }

  private requestField(): void {
    if (this.warFieldId && BATTLE_STATES.includes(this.gameStateInfo.state)) GuildFortressProxy.Ins.GetWarFieldsInfoRequest();
  }

  private get warAndGuildKey(): string {
    return `${this.curGameId}_${GuildModule.Ins.playerGuild?.guildId}`;
  }

  /** Requests whether the player is one of the guild's fighters, once for each war and guild. */
  private requestFighters(): void {
    const key = this.warAndGuildKey;
    if (key === this.registrationKey) return;
    this.isPlayerRegister = false;
    const { guildId } = GuildModule.Ins.playerGuild ?? {};
    if (!guildId || !this.isGuildRegister) return;
    if (![GuildFortressState.MatchWatch, ...BATTLE_STATES].includes(this.gameStateInfo.state)) return;
    GuildFortressProxy.Ins.GetGuildMembersRequest({ guildId, isMonth: this.isMonth }, [
      ({ infos }) => {
        this.registrationKey = key;
        const { playerId } = PlayerModule.Ins.playerInfo ?? {};
        if (key !== this.warAndGuildKey || !infos?.some((fighter) => fighter.playerId === playerId)) return;
        this.isPlayerRegister = true;
        this.dispatchEvent(Event.PlayerRegisterChange);
      },
    ]);
  }

  checkRegisterCondition(): boolean {
    const { isJoinGuild, memberList, playerGuildDetail: detail } = GuildModule.Ins;
    return (
      isJoinGuild && memberList.length >= this.registerMemberNeed && (detail?.guild?.fightCap ?? 0) >= this.registerFightNeed &&
      (detail?.weekDevotes ?? 0) >= this.registerSignNeed
    );
  }

  checkRegisterPermission(): boolean {
    const { position = 0 } = GuildModule.Ins.playerGuild ?? {};
    return [Post.EGuildPositionTypeVicePresident, Post.EGuildPositionTypePresident].includes(position);
  }

  // The battle

  updateWarFieldInfo(field: WarField): void {
    GuildFortressBattleMgr.Ins.init(PlayerModule.Ins.playerInfo?.playerId ?? 0, this.mapPath, field, this.curFightType);
  }

  updatePlayerInfo = (member: Member | undefined): void => GuildFortressBattleMgr.Ins.updatePlayerInfo(member);
  updateGridInfo = (grid: Grid | undefined): void => GuildFortressBattleMgr.Ins.updateGridInfo(grid);
  onGuildDefeatedPPush = (push: Defeat): void => GuildFortressBattleMgr.Ins.onGuildDefeatedPPush(push);
  onContinueKillBroadcastPPush = (push: Streak): void => GuildFortressBattleMgr.Ins.onContinueKillBroadcastPPush(push);
  onShutdownBroadcastPPush = (push: Shutdown): void => GuildFortressBattleMgr.Ins.onShutdownBroadcastPPush(push);

  onWarfieldActivityEndPPush(result: WarResult): void {
    this.warResult = result;
    this.showResult(result);
    this.dispatchEvent(Event.warResultPush);
  }

  private showResult(result: WarResult): void {
    const { gameId = 0, warfieldId = 0, isMonth = false } = result;
    this.lastResultRound = gameId;
    // A result without a number belongs to the current war.
    const war = gameId ? { warFieldId: warfieldId, isMonth } : { warFieldId: this.warFieldId, isMonth: this.isMonth };
    const ended: EndedWar = { gameId, ...war, result, guild: GuildFortressBattleMgr.Ins.myGuildInfo };
    const show = (): void => {
      UserCacheMgr.Ins.saveBaseTypeData(SEEN_RESULT_KEY, gameId);
      openScreen("GuildFortressResultView", ended);
    };
    // A replay on the battle's screen comes to its end first.
    afterGame(() => {
      if (UIMgr.Ins.isOpen("GuildFortressMainView")) show();
      else whenHome("GuildFortressResultView", show, PopUp.News);
    });
  }

  // Rankings (round 0 is the current one)

  /** Requests a ranking, unless it's known and not older than `maxAgeSeconds`. */
  getGuildFortessRankData(gameId: number, rankType: number, maxAgeSeconds = 60, done?: (ranks: Ranks) => void): void {
    const known = this.ranks.get(`${gameId}_${rankType}`);
    if (!known || known.dt + maxAgeSeconds <= nowOfDevice()) {
      GuildFortressProxy.Ins.GetRankInfoRequest({ gameId, rankType }, [gameId, rankType, done]);
      return;
    }
    done?.(known.data);
    this.dispatchEvent(Event.GuildFortressRankDataReturn, gameId, rankType, known.data);
  }

  updateRankData(gameId: number, rankType: number, data: Ranks, done?: (ranks: Ranks) => void): void {
    this.ranks.set(`${gameId}_${rankType}`, { dt: nowOfDevice(), data });
    done?.(data);
    this.dispatchEvent(Event.GuildFortressRankDataReturn, gameId, rankType, data);
  }

  // Connections to other features

  override onEnterGame(): void {
    const { GuildMain, GuildFortress, GuildFortressRegister, GuildFortressFormation } = NoticeType;
    const battle = GuildFortressBattleMgr.Ins;
    GuildModule.Ins.addListener(GuildModuleEventType.GuildPlayerGuildUpdate, this.onGuildUpdate, this);
    JumpMgr.Ins.addModuleJumpConfig(this.moduleId, () => GuildFortressUtil.isUnlock(true) && openScreen("GuildFortressEntryView"));
    // Fights only show their result, as the war goes on meanwhile.
    battleKind(BattleType.EBattleTypeGuldFortress, { name: i18n("联盟堡垒战"), startsItself: true });
    BattleMgr.Ins.addListener(BattleType.EBattleTypeGuldFortress, (_event, [uuid]) => afterGame(() => this.showFightResult(uuid)));
    NoticeMgr.Ins.setChildType(GuildMain, GuildFortress);
    NoticeMgr.Ins.setChildType(GuildFortress, [GuildFortressRegister, GuildFortressFormation]);
    NoticeMgr.Ins.registerCB(GuildFortressRegister, this.canRegister, this, this.moduleId);
    NoticeMgr.Ins.registerCB(GuildFortressFormation, this.canLineUp, this, this.moduleId);
    NoticeMgr.Ins.updateOn([GuildFortressRegister, GuildFortressFormation], this, Event.GameStateChange);
    NoticeMgr.Ins.updateOn(GuildFortressRegister, this, Event.GuildRegisterChange);
    NoticeMgr.Ins.updateOn(
      GuildFortressRegister, GuildModule.Ins, GuildModuleEventType.GuildDetailUpdate, GuildModuleEventType.MemberUpdate,
    );
    NoticeMgr.Ins.updateOn(GuildFortressFormation, this, Event.WarFieldIdUpdate);
    NoticeMgr.Ins.updateOn(GuildFortressFormation, battle, GuildFortressBattleEvent.MyPlayerStateUpdate);
  }

  private guildId = 0;

  /** Fetches the war of a new guild. */
  private onGuildUpdate(): void {
    const { guildId = 0 } = GuildModule.Ins.playerGuild ?? {};
    if (guildId === this.guildId) return;
    this.guildId = guildId;
    this.warFieldId = 0;
    GuildFortressBattleMgr.Ins.clear();
    if (GuildFortressUtil.isUnlock()) this.askData();
  }

  /** Shows the result of a fight, unless another fight or result is on the screen. Several can arrive at once. */
  private showFightResult(uuid: string): void {
    const views = [UILayerType.Battle, UILayerType.View].flatMap((layer) => UIMgr.Ins.viewsOn(layer));
    const isFightShown = views.some((view) => view instanceof BattleShellView || view.name === "BattleResultView");
    if (isFightShown) BattleMgr.Ins.leaveWithoutResult(uuid);
    else BattleMgr.Ins.showBattleResulet(uuid);
  }

  private canRegister(): boolean {
    const isOpen = GuildModule.Ins.isJoinGuild && this.gameStateInfo.state === GuildFortressState.Register && !this.isGuildRegister;
    return isOpen && !this.isMonth && this.checkRegisterCondition() && this.checkRegisterPermission();
  }

  private canLineUp(): boolean {
    const { state } = this.gameStateInfo;
    const isBattleRunning = state === GuildFortressState.FightProtect || state === GuildFortressState.FightNormal;
    const needsLineUp = GuildFortressBattleMgr.Ins.myPlayerInfo?.curState === FighterState.Init;
    return GuildModule.Ins.isJoinGuild && !!this.warFieldId && isBattleRunning && needsLineUp;
  }
}

mailNames.set(Letter.EMailTypeGuildFortressMatched, (id) => GuildFortressUtil.fieldName(Number(id), { isMonth: false }));
mailNames.set(Letter.EMailTypeGuildFortressMonthMatched, (id) => GuildFortressUtil.fieldName(Number(id), { isMonth: true }));
