import { Answers } from "@/core/manager/Answers";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { LastSent } from "@/core/manager/LastSent";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { Alarm } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import type { Carries, EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import type { Fill } from "@/extension/socket/fields";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EEliminationArenaStage_Common_Enum as Stage, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  EliminationArenaBet_EliminationArena_C2S as Bet, EliminationArenaThumbsUpR_EliminationArena_S2C as Likes,
  GetBattleList_EliminationArena_C2S as BattleListRequest, GetBattleListR_EliminationArena_S2C as BattleList,
  GetBattleScheduleListR_EliminationArena_S2C as ScheduleReply, GetBetInfoR_EliminationArena_S2C as BetInfo,
  GetEliminationArenaInfoR_EliminationArena_S2C as Info, GetHistoryTopDataR_EliminationArena_S2C as HallOfFame,
  GetRanksR_EliminationArena_S2C as Ranks, GetRedPacketDataR_EliminationArena_S2C as RedPackets,
  RoundBattleInfo2_EliminationArena_S2C as Round,
  TeamBattleRecord_EliminationArena_S2C as TeamBattle, TopDataInfo_EliminationArena_S2C as TopDataInfo,
} from "@/proxy/proto/EliminationArenaProto";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import { EliminationArenaProxy } from "@/proxy/proxy/EliminationArenaProxy";
import { checkResult2, DRAW_END, KNOCKOUT_DAY } from "@/rules/eliminationArena";
import { DAY, HOUR, startOfServerDay, WEEK } from "@/rules/serverZone";
import { BattleReplays } from "../battle/BattleReplays";
import { isSilenced, Occasions } from "../common/Occasions";
import { jumpToMode } from "../entrance/jumpToMode";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { type BattleRow, battleRows } from "./battleRows";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { SeasonCalendar, SERVER_DELAY } from "./SeasonCalendar";

/** Seconds for which an answer of the server is used again. Those on knockout matches stay valid until the next stage. */
const VALID_SECONDS = { ownBattles: 10, groupStage: 60, hallOfFame: 120 };
const MAX_HIDDEN_TEAMS = 2;
const LIKES_PER_DAY = 3;
/** Group id of the knockout's ranking; lower ids are groups. */
export const KNOCKOUT_GROUP = 9;

/** Titles of the matches, by stage. */
const STAGE_NAMES = ["", "小组赛", "三十二强淘汰赛", "十六强淘汰赛", "八强淘汰赛", "四强淘汰赛", "淘汰赛半决赛", "淘汰赛总决赛"];

interface Schedule {
  rounds: readonly Round[];
  players: ReadonlyMap<number | undefined, BaseInfo>;
}

export interface Battles {
  /** Server time of the answer. */
  dt: number;
  battleInfo: BattleList;
}

/** Returns an empty cache of the server's answers. The one schedule and the one hall of fame have their event as the key. */
const emptyCache = () => ({
  info: undefined as Info | undefined,
  battles: new Answers<Battles>(),
  ranks: new Answers<Ranks, number>(),
  schedule: new Answers<Schedule, Event>(),
  hall: new Answers<HallOfFame, Event>(),
  bets: undefined as BetInfo | undefined,
  redPackets: undefined as RedPackets | undefined,
  serverRanks: undefined as Ranks | undefined,
});

const keyOf = ({ stage = 0, playerId = 0 }: BattleListRequest): string => `${stage}/${playerId}`;

/** The grand tournament: a season's week, then some weeks of selection. */
@MVCRegister
export class EliminationArenaModule extends SeasonCalendar {
  static get Ins(): EliminationArenaModule {
    return ins(EliminationArenaModule);
  }

  static readonly popKey = "HighPVPPopView2";
  /** The space at its end is part of the key. */
  static readonly saveViewKey = "savehighPvpShowTopTreeViewKey ";

  declare readonly events: Carries<Event, {
    [Event.GetBattleList]: [battles: Battles | undefined, request: BattleListRequest];
    [Event.GetGuessInfo]: [info: BetInfo];
    [Event.getRankInfo]: [ranks: Ranks, groupId: number];
    [Event.topAddUpdate]: [likes: Dictionary<number, number> | undefined];
    [Event.jumpToSchduleView]: [stage?: Stage];
  }>;

  override readonly moduleId = Feature.EliminationArena;
  override readonly isDaily = true;
  private cache = emptyCache();
  private readonly alarm = new Alarm();

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(this.moduleId, () => jumpToMode(this.moduleId, "HighPVPEntranceView"));
    const { PVPEntranceRed, PVPHisAddRed, PVPGuessRed } = NoticeType;
    NoticeMgr.Ins.setChildType(PVPEntranceRed, [PVPHisAddRed, PVPGuessRed]);
    NoticeMgr.Ins.registerCB(PVPHisAddRed, () => this._pvpHisAddFun(), this, this.moduleId);
    NoticeMgr.Ins.registerCB(PVPGuessRed, () => this._pvpGuessRedFun(), this, this.moduleId);
  }

  // Refreshes, at the login and whenever a phase of the season ends

  override askData(): void {
    this.cache = emptyCache();
    this._teamHideList = [];
    this._setHighMainTimer();
    EliminationArenaProxy.Ins.GetEliminationArenaInfoRequest();
    EliminationArenaProxy.Ins.GetHistoryTopDataRequest();
    this._requestRedBagData();
  }

  override onExitGame(): void {
    this.alarm.stop();
  }

  private _setHighMainTimer(): void {
    const today = startOfServerDay(this.now);
    const { lock, end } = KNOCKOUT_DAY;
    const phaseEnds = [DRAW_END, lock, end, DAY + DRAW_END].map((seconds) => today + seconds);
    const nextEnd = phaseEnds.find((time) => time + SERVER_DELAY > this.now)!;
    this.alarm.set(nextEnd + SERVER_DELAY, () => {
      // A device that slept may get here after the matches.
      const areTeamsLocked = nextEnd === today + lock && this.now < today + end;
      if (areTeamsLocked) this._requestRedBagData();
      else if (this.checkPVPIsOpen()) return this.askData();
      this._setHighMainTimer();
    });
  }

  // The season's record

  highPVPInfoBack(info: Info): void {
    this.cache.info = info;
    if (info.teamIds) this._teamHideList = [...info.teamIds];
    this.dispatchEvent(Event.DataUpdate);
    this._openPopView();
  }

  checkPVPIsOpen(): boolean {
    const elapsed = this.secondsSinceOpening(this.now);
    return !!this.cache.info?.stage || (elapsed >= 0 && elapsed <= WEEK);
  }

  getPVPCurStage(): Stage | undefined {
    return this.cache.info?.stage || this._getCurStageByTime(this.now);
  }

  getPVPStageNameByConst(): string | undefined {
    const stage = this.getPVPCurStage();
    return stage && i18n(STAGE_NAMES[stage]!);
  }

  getSelfStage(): Stage | undefined {
    return this.cache.info?.selfStage || undefined;
  }

  /** Whether the player is still in the tournament. */
  get isStillIn(): boolean {
    return (this.getSelfStage() ?? 0) >= (this.getPVPCurStage() ?? Infinity);
  }

  getSelfGroup(): number | undefined {
    return this.cache.info?.groupId;
  }

  getPVPSeasonNum(): number {
    const { season = 0 } = this.cache.info ?? {};
    if (!season) this.log("拉不到数据, GetEliminationArenaInfoR_EliminationArena_S2C");
    return season;
  }

  getPVPSeason(): string {
    return `S${this.getPVPSeasonNum()}`;
  }

  private get isUnlocked(): boolean {
    return UnlockMgr.Ins.checkPass(this.moduleId).allow;
  }

  /** Whether the invitation has been offered. */
  private _isPop = false;

  private _openPopView(): void {
    const canInvite = (): boolean => !isSilenced(EliminationArenaModule.popKey) && this.checkPVPIsOpen() && this.getFirstpvpTime();
    const hasArenas = [Feature.ServerArena, Feature.SeasonArena].every((id) => UnlockMgr.Ins.checkPass(id).allow);
    if (this._isPop || !hasArenas || !canInvite()) return;
    this._isPop = true;
    Occasions.Ins.offer("HighPVPPopView", canInvite);
  }

  // Matches

  /** A player's matches in a stage, if cached; otherwise requests them for `GetBattleList`. */
  getPlayerBattleList(playerId: number, stage: Stage, force = false): Battles | undefined {
    const isValid = (dt: number): boolean => {
      if (playerId === PlayerModule.Ins.playerId) return this.now - dt <= VALID_SECONDS.ownBattles;
      return stage === Stage.GroupStage ? this.now - dt <= VALID_SECONDS.groupStage : this.isOfThisStage(dt);
    };
    const request = { playerId, stage };
    const cached = force ? undefined : this.cache.battles.get(keyOf(request), isValid);
    if (!cached && this.isUnlocked) EliminationArenaProxy.Ins.GetBattleListRequest(request, [request]);
    return cached;
  }

  getBattleListR(battleInfo: BattleList, [request]: EventArgs): void {
    const battles = battleInfo.roundBattleInfos && request ? { dt: this.now, battleInfo } : undefined;
    if (battles) this.cache.battles.set(keyOf(request as BattleListRequest), battles, battles.dt);
    this.dispatchEvent(Event.GetBattleList, battles, (request ?? {}) as BattleListRequest);
  }

  /** Matches with the given player on the left. */
  dealBattleInfo(battles: BattleList, playerId: number): BattleRow[] {
    return battleRows(battles, playerId, this.now);
  }

  /** A match's result, from an hour after its start; a draw until then. */
  checkBattleResult({ battleDt, teamBattleRecords }: { battleDt?: number; teamBattleRecords?: Iterable<TeamBattle> }): Result {
    const isOver = !!battleDt && this.now - battleDt >= HOUR;
    return (isOver && checkResult2(teamBattleRecords)) || Result.EBattleResultDraw;
  }

  requestBattleReplay({ battleUuid }: TeamBattle): void {
    if (battleUuid) BattleReplays.Ins.play(battleUuid, BattleType.EBattleTypeEliminationArena);
  }

  // The schedule

  getPVPScheduleInfo(): void {
    const isValid = (dt: number): boolean => this.isOfThisStage(dt) && this.isWinnerKnown(dt) === this.isWinnerKnown();
    if (this.cache.schedule.get(Event.GetScheduleinfo, isValid)) this.dispatchEvent(Event.GetScheduleinfo);
    else if (this.isUnlocked) EliminationArenaProxy.Ins.GetBattleScheduleListRequest();
  }

  scheduleDataBack({ battleScheduleInfos, baseInfos }: ScheduleReply): void {
    const [schedule] = battleScheduleInfos ?? [];
    const players = new Map(Array.from(baseInfos ?? [], (player) => [player.playerId, player]));
    if (schedule) this.cache.schedule.set(Event.GetScheduleinfo, { rounds: [...(schedule.roundBattleInfos ?? [])], players }, this.now);
    this.dispatchEvent(Event.GetScheduleinfo);
  }

  scheduleInfo(): readonly Round[] | undefined {
    return this.cache.schedule.get(Event.GetScheduleinfo)?.rounds;
  }

  getSchedulePlayerInfoById(playerId: number): BaseInfo | undefined {
    return this.cache.schedule.get(Event.GetScheduleinfo)?.players.get(playerId);
  }

  // Rankings

  /** Loads the ranking of a group or the knockout for `getRankInfo`. */
  getPVPRankInfo(groupId: number): void {
    if (!this.isUnlocked) return;
    const isValid = (dt: number): boolean =>
      groupId === KNOCKOUT_GROUP ? this.isOfThisStage(dt) : this.now - dt <= VALID_SECONDS.groupStage;
    const cached = this.cache.ranks.get(groupId, isValid);
    if (cached) this.dispatchEvent(Event.getRankInfo, cached, groupId);
    else EliminationArenaProxy.Ins.GetRanksRequest({ groupId }, [groupId]);
  }

  rankInfoBack(ranks: Ranks, [groupId]: EventArgs): void {
    this.cache.ranks.set(groupId as number, ranks, this.now);
    this.dispatchEvent(Event.getRankInfo, ranks, groupId as number);
  }

  /** Requests the selection's ranking. */
  requestServerArenaHistoryRank(): void {
    if (this.isUnlocked) EliminationArenaProxy.Ins.GetServerArenaHistoryRanksRequest();
  }

  serverRankInfoBack(ranks: Ranks): void {
    this.cache.serverRanks = ranks;
    this.dispatchEvent(Event.getSeaverRankInfo);
  }

  serverRankInfo(): Ranks | undefined {
    return this.cache.serverRanks;
  }

  // The hall of fame

  get top3Info(): HallOfFame | undefined {
    return this.cache.hall.get(Event.getTop3Info);
  }

  getHisTop3Info(): void {
    if (!this.isUnlocked) return;
    if (this.cache.hall.get(Event.getTop3Info, (time) => this.now - time < VALID_SECONDS.hallOfFame)) this.dispatchEvent(Event.getTop3Info);
    else EliminationArenaProxy.Ins.GetHistoryTopDataRequest();
  }

  hisTopInfoBack(hall: HallOfFame): void {
    this.cache.hall.set(Event.getTop3Info, hall, this.now);
    this.dispatchEvent(Event.getTop3Info);
    this.showTopTreeView();
  }

  /** Shows the season's winners, once on each device. */
  showTopTreeView(): void {
    const season = this.getPVPSeasonNum();
    const wasShown = (): boolean => UserCacheMgr.Ins.getData<{ season?: number }>(EliminationArenaModule.saveViewKey)?.season === season;
    if (!season || !this.isUnlocked || !this.winnersOf(season) || wasShown()) return;
    Occasions.Ins.offer("highPVPEndRankView", () => {
      // While new data are on their way there are no winners to show. They are offered again then.
      if (!this.winnersOf(season) || wasShown()) return false;
      this.saveShowTopTreeData(season);
      return true;
    });
  }

  /** The first three of a season. */
  winnersOf(season: number): TopDataInfo[] | undefined {
    const { topDataInfo } = [...(this.top3Info?.historyTopData ?? [])].find((data) => data.season === season) ?? {};
    return topDataInfo && [...topDataInfo];
  }

  /** The season's winner, once the final is over. */
  get champion(): BaseInfo | undefined {
    const winner = this.winnersOf(this.getPVPSeasonNum())?.find(({ rank }) => rank === 1);
    return winner && [...(this.top3Info?.baseInfos ?? [])].find(({ playerId }) => playerId === winner.playerId);
  }

  saveShowTopTreeData(season: number): void {
    UserCacheMgr.Ins.saveData(EliminationArenaModule.saveViewKey, { season });
  }

  /** Whether the player has liked one of a season's winners. */
  isPlayerAdd(playerId: number, season: number): boolean {
    const records = [...(this.cache.info?.thumbsUpRecords ?? [])];
    return records.some((record) => record.season === season && !!record.thumbsUpRecord?.getValue(playerId));
  }

  topAddRequest(playerId: number, season: number): void {
    if (this.isUnlocked) EliminationArenaProxy.Ins.EliminationArenaThumbsUpRequest({ playerId, times: 1, season }, [season]);
  }

  topAddInfoBack({ thumbsUpRecords, rankThumbsUpRecordMap }: Likes, [season]: EventArgs): void {
    if (this.cache.info) this.cache.info.thumbsUpRecords = thumbsUpRecords;
    // Its only entry is the player who was liked.
    const playerId = rankThumbsUpRecordMap?.getKeyByIndex(0);
    const likedWinner = this.winnersOf(season as number)?.find((winner) => winner.playerId === playerId);
    if (likedWinner) likedWinner.thumbsUpTimes = rankThumbsUpRecordMap?.getValueByIndex(0) ?? 0;
    this.dispatchEvent(Event.topAddUpdate, rankThumbsUpRecordMap);
  }

  /** Whether there are winners to like, and likes left. */
  private _pvpHisAddFun(): boolean {
    if (!this.top3Info?.historyTopData?.length) return false;
    let likes = 0;
    for (const { thumbsUpRecord } of this.cache.info?.thumbsUpRecords ?? []) likes += thumbsUpRecord?.length ?? 0;
    return likes < LIKES_PER_DAY;
  }

  // Bets

  getPVPGuessInfo(): void {
    if (this.isUnlocked) EliminationArenaProxy.Ins.GetBetInfoRequest();
  }

  proxyGuessInfoBack(info: BetInfo): void {
    this.cache.bets = info;
    this.dispatchEvent(Event.GetGuessInfo, info);
  }

  betProxyPVP(bet: Fill<Bet>): void {
    if (this.isUnlocked) EliminationArenaProxy.Ins.EliminationArenaBetRequest(bet, [bet]);
  }

  betInfoBack(): void {
    PopMgr.Ins.show(i18n("下注成功"));
    this.getPVPGuessInfo();
  }

  /** Whether the player could bet but hasn't. */
  private _pvpGuessRedFun(): boolean {
    const stakes = this.cache.bets?.playerInfo?.betPlayerId;
    return !!stakes && ![...stakes].some(([_playerId, chips]) => chips > 0);
  }

  // Red packets

  get pvpRedBagInfo(): RedPackets | undefined {
    return this.cache.redPackets;
  }

  _requestRedBagData(): void {
    if (this.isUnlocked && (this.getPVPCurStage() ?? 0) >= Stage.Elimination16) EliminationArenaProxy.Ins.GetRedPacketDataRequest();
  }

  redPacketDataBack(info: RedPackets): void {
    this.cache.redPackets = info;
    this.dispatchEvent(Event.redBagInfoUpdate);
  }

  receiveRedPacketRequest({ playerId }: { playerId: number }): void {
    if (this.isUnlocked) EliminationArenaProxy.Ins.ReceiveRedPacketRequest({ playerId }, [playerId]);
  }

  receiveRedPackBack([playerId]: EventArgs): void {
    if (playerId) this.cache.redPackets?.playerIds?.remove(playerId as number);
    this.dispatchEvent(Event.redBagInfoUpdate);
  }

  /** Seconds for which packets have been available. None are during bets and matches. */
  isHavePVPRedBag(): number | undefined {
    if (!this.cache.redPackets?.playerIds?.length) return undefined;
    const sinceLock = this.now - startOfServerDay(this.now) - KNOCKOUT_DAY.lock;
    if (sinceLock > 0 && sinceLock < KNOCKOUT_DAY.end - KNOCKOUT_DAY.lock) return undefined;
    return sinceLock < 0 ? sinceLock + DAY : sinceLock;
  }

  // Hidden teams

  private _teamHideList: readonly number[] = [];
  private readonly sentHidden = new LastSent<number[]>(() => this.dispatchEvent(Event.hideTeam));

  private get hiddenTeams(): readonly number[] {
    return this.sentHidden.of() ?? this._teamHideList;
  }

  isHideTeam(teamId: number): boolean {
    return this.hiddenTeams.includes(teamId);
  }

  /** Hides a team, or shows it again. */
  hideTeamRequest(teamId: number): void {
    if (!this.isUnlocked) return;
    const isHidden = this.isHideTeam(teamId);
    if (!isHidden && this.hiddenTeams.length >= MAX_HIDDEN_TEAMS) return PopMgr.Ins.show(i18n("已有两支队伍隐藏布阵"));
    const teamIds = isHidden ? this.hiddenTeams.filter((id) => id !== teamId) : [...this.hiddenTeams, teamId];
    this.sentHidden.keep(EliminationArenaProxy.Ins.HiddenTeamRequest({ teamIds }), teamIds);
  }

  hideTeamBack(teamIds: Iterable<number> | undefined): void {
    this._teamHideList = [...(teamIds ?? [])];
    this.dispatchEvent(Event.hideTeam);
  }
}
