import { Answers } from "@/core/manager/Answers";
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
import { PopUp, whenHome } from "../common/homecoming";
import { openScreen } from "../common/openScreen";
import { GuildModule, GuildModuleEventType } from "../guild/GuildModule";
import { mailNames } from "../mail/mailText";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { GuildFortressBattleMgr } from "./battle/GuildFortressBattleMgr";
import { FortressConstants } from "./FortressConstants";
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

const CLOSED: GameStateInfo = { state: GuildFortressState.Close, serverStartDt: -1, serverEndDt: -1 };
const BATTLE_STATES = [GuildFortressState.FightWatch, GuildFortressState.FightProtect, GuildFortressState.FightNormal];
/** Storage key of the last round whose result the player has seen. */
const SEEN_RESULT_KEY = "GuildFortressResult";
const nowOfDevice = (): number => Math.floor(Date.now() / 1000);

function currentFightType({ gameId, roundInfos }: RoundTime): GuildFortressFightType {
  const round = gameId ? [...(roundInfos ?? [])].find((info) => info.gameId === gameId) : undefined;
  if (!round) return GuildFortressFightType.None;
  return round.isMonth ? GuildFortressFightType.Month : GuildFortressFightType.Week;
}

/** The fortress war: its rounds, the participants, and the entry to the battle. */
@MVCRegister
export class GuildFortressModule extends FortressConstants {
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

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(this.moduleId, () => GuildFortressUtil.isUnlock(true) && openScreen("GuildFortressEntryView"));
    GuildModule.Ins.addListener(GuildModuleEventType.GuildPlayerGuildUpdate, this.onGuildUpdate, this);
    // Fights only show their result, as the war goes on meanwhile.
    battleKind(BattleType.EBattleTypeGuldFortress, { name: i18n("联盟堡垒战"), startsItself: true });
    BattleMgr.Ins.addListener(BattleType.EBattleTypeGuldFortress, (_event, [uuid]) => afterGame(() => this.showFightResult(uuid)));
    this.registerRedDots();
  }

  override askData(): void {
    if (GuildModule.Ins.isJoinGuild) GuildFortressProxy.Ins.GetRoundTimeRequest();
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

  // Rounds and their phases

  warRoundInfo: RoundTime | undefined;
  curFightType = GuildFortressFightType.None;
  gameStateInfo: Readonly<GameStateInfo> = CLOSED;
  private readonly phaseAlarm = new Alarm();

  get curGameId(): number {
    return this.warRoundInfo?.gameId ?? 0;
  }

  get isMonth(): boolean {
    return this.curFightType === GuildFortressFightType.Month;
  }

  updateRoundInfo(round: RoundTime): void {
    this.warRoundInfo = round;
    this.curFightType = currentFightType(round);
    this.dispatchEvent(Event.FightTypeUpdate);
    this.updateGameState();
    this.dispatchEvent(Event.RoundInfoUpdate);
    this.getCurGameCheckInInfo();
    if (round.ended && !this.isResultKnown(round.ended)) this.showResult(round.ended);
  }

  /** Updates the current phase. It's called again when the phase ends. */
  private updateGameState(): void {
    this.phaseAlarm.stop();
    const { stateInfos } = this.warRoundInfo ?? {};
    if (!stateInfos?.length) return;
    const now = TimerManager.Ins.getServerTime();
    const waits = { match: this.warMatchTime, watch: this.watchFightTime, protect: this.homeProtectTime };
    const phase = phaseAt(now, stateInfos, waits);
    if (!phase) return this.logError("找不到战斗阶段时间数据");
    if (phase.serverEndDt > now) this.phaseAlarm.set(phase.serverEndDt, () => this.updateGameState());
    const { state, serverStartDt, serverEndDt } = this.gameStateInfo;
    if (phase.state === state && phase.serverStartDt === serverStartDt && phase.serverEndDt === serverEndDt) return;
    this.gameStateInfo = phase;
    this.dispatchEvent(Event.GameStateChange);
    if (phase.state !== state) this.enterPhase(phase.state, state);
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

  // Sign-up

  readonly checkInInfoDic = new Map<GuildFortressFightType, CheckInInfo>();
  /** Whether the player fights in this war. */
  isPlayerRegister = false;
  /** Key of the war and guild for which `isPlayerRegister` is known. */
  private registrationKey = "";

  get curFightRegisterGuildList(): List<Guild> {
    return this.checkInInfoDic.get(this.curFightType)?.info ?? new List();
  }

  get monthRegisterGuildList(): List<Guild> {
    return this.checkInInfoDic.get(GuildFortressFightType.Month)?.info ?? new List();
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

  /** Requests whether the player is one of the guild's fighters, once for each war and guild. */
  private requestFighters(): void {
    const key = this.warAndGuildKey;
    if (key === this.registrationKey) return;
    this.isPlayerRegister = false;
    const { guildId } = GuildModule.Ins.playerGuild ?? {};
    const areFightersKnown = [GuildFortressState.MatchWatch, ...BATTLE_STATES].includes(this.gameStateInfo.state);
    if (!guildId || !this.isGuildRegister || !areFightersKnown) return;
    GuildFortressProxy.Ins.GetGuildMembersRequest({ guildId, isMonth: this.isMonth }, [(reply) => this.onFighters(reply, key)]);
  }

  private onFighters({ infos }: Fighters, key: string): void {
    this.registrationKey = key;
    const isFighter = infos?.some(({ playerId }) => playerId === PlayerModule.Ins.playerId);
    if (!isFighter || key !== this.warAndGuildKey) return;
    this.isPlayerRegister = true;
    this.dispatchEvent(Event.PlayerRegisterChange);
  }

  private get warAndGuildKey(): string {
    return `${this.curGameId}_${GuildModule.Ins.playerGuild?.guildId}`;
  }

  checkRegisterCondition(): boolean {
    const { isJoinGuild, memberCount, playerGuildDetail: detail } = GuildModule.Ins;
    const isStrong = (detail?.guild?.fightCap ?? 0) >= this.registerFightNeed;
    const isActive = (detail?.weekDevotes ?? 0) >= this.registerSignNeed;
    return isJoinGuild && memberCount >= this.registerMemberNeed && isStrong && isActive;
  }

  checkRegisterPermission(): boolean {
    const { position = 0 } = GuildModule.Ins.playerGuild ?? {};
    return [Post.EGuildPositionTypeVicePresident, Post.EGuildPositionTypePresident].includes(position);
  }

  // What the server says of the sign-up. Each change raises an event.

  private readonly state = { isGuildRegister: false, warFieldId: 0, autoCheckInState: false, warOpen: false };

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

  // The battle

  /** Whether the battle's screen has announced each phase. */
  GuildFortressShowFightProtectTips = false;
  GuildFortressShowFightNormalTips = false;
  /** Whether that screen shows the list of marches. */
  isListOpen = true;
  /** Speed of zooming with two fingers. Higher is slower. */
  GuildFortressTouch = 20_000;
  /** Whether the map labels its tiles, for developers. */
  GuildFortressMapShowPos = false;

  updateWarFieldInfo(field: WarField): void {
    GuildFortressBattleMgr.Ins.init(PlayerModule.Ins.playerId, this.mapPath, field, this.curFightType);
  }

  updatePlayerInfo = (member: Member | undefined): void => GuildFortressBattleMgr.Ins.updatePlayerInfo(member);
  updateGridInfo = (grid: Grid | undefined): void => GuildFortressBattleMgr.Ins.updateGridInfo(grid);
  onGuildDefeatedPPush = (push: Defeat): void => GuildFortressBattleMgr.Ins.onGuildDefeatedPPush(push);
  onContinueKillBroadcastPPush = (push: Streak): void => GuildFortressBattleMgr.Ins.onContinueKillBroadcastPPush(push);
  onShutdownBroadcastPPush = (push: Shutdown): void => GuildFortressBattleMgr.Ins.onShutdownBroadcastPPush(push);

  /** Shows the result of a fight, unless another fight or result is on the screen. Several can arrive at once. */
  private showFightResult(uuid: string): void {
    const views = [UILayerType.Battle, UILayerType.View].flatMap((layer) => UIMgr.Ins.viewsOn(layer));
    const isFightShown = views.some((view) => view instanceof BattleShellView || view.name === "BattleResultView");
    if (isFightShown) BattleMgr.Ins.leaveWithoutResult(uuid);
    else BattleMgr.Ins.showBattleResulet(uuid);
  }

  // The result

  warResult: WarResult | undefined;
  /** The last round whose result has arrived. */
  private lastResultRound: number | undefined;

  onWarfieldActivityEndPPush(result: WarResult): void {
    this.warResult = result;
    this.showResult(result);
    this.dispatchEvent(Event.warResultPush);
  }

  private isResultKnown({ gameId }: WarResult): boolean {
    return [this.lastResultRound, UserCacheMgr.Ins.getBaseTypeData<number>(SEEN_RESULT_KEY)].includes(gameId);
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

  private readonly ranks = new Answers<Ranks>();

  /** Requests a ranking, unless it's known and not older than `maxAgeSeconds`. */
  getGuildFortessRankData(gameId: number, rankType: number, maxAgeSeconds = 60, done?: (ranks: Ranks) => void): void {
    const ranks = this.ranks.get(`${gameId}_${rankType}`, (time) => time + maxAgeSeconds > nowOfDevice());
    if (ranks) this.passRanks(gameId, rankType, ranks, done);
    else GuildFortressProxy.Ins.GetRankInfoRequest({ gameId, rankType }, [gameId, rankType, done]);
  }

  updateRankData(gameId: number, rankType: number, ranks: Ranks, done?: (ranks: Ranks) => void): void {
    this.ranks.set(`${gameId}_${rankType}`, ranks, nowOfDevice());
    this.passRanks(gameId, rankType, ranks, done);
  }

  private passRanks(gameId: number, rankType: number, ranks: Ranks, done?: (ranks: Ranks) => void): void {
    done?.(ranks);
    this.dispatchEvent(Event.GuildFortressRankDataReturn, gameId, rankType, ranks);
  }

  // Red dots

  private registerRedDots(): void {
    const { GuildMain, GuildFortress, GuildFortressRegister, GuildFortressFormation } = NoticeType;
    NoticeMgr.Ins.setChildType(GuildMain, GuildFortress);
    NoticeMgr.Ins.setChildType(GuildFortress, [GuildFortressRegister, GuildFortressFormation]);
    NoticeMgr.Ins.registerCB(GuildFortressRegister, this.canRegister, this, this.moduleId);
    NoticeMgr.Ins.registerCB(GuildFortressFormation, this.canLineUp, this, this.moduleId);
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
