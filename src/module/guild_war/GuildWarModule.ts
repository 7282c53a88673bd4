import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { ModuleMgr, MVCRegister } from "@/core/manager/ModuleMgr";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  BaseInfo_GameDef_S2C as Player, CommonRankItem_GameDef_S2C as Place, GuildBaseInfo_GameDef_S2C as Guild,
} from "@/proxy/proto/GameDefProto";
import { GuildWarStatus_Guild_Enum as Phase, GuildWarType_Guild_Enum as Zone } from "@/proxy/proto/GuildProto";
import type {
  BattleRecordP_GuildWar_S2C, GetMvpInfoR_GuildWar_S2C, GuildBattleInfo_GuildWar_S2C as Outcome, GuildWarInfoP_GuildWar_S2C,
  RoundStatusInfo_GuildWar_S2C as RoundDates, RouteBattleRecord_GuildWar_S2C as LaneRecord, RouteInfo_GuildWar_S2C as Lane,
} from "@/proxy/proto/GuildWarProto";
import { GuildWarProxy } from "@/proxy/proxy/GuildWarProxy";
import { type GuildWarBattleStatus, laneAt, type LaneView, type Sides, type Span, WAR_CONDITIONS } from "@/rules/guildWar";
import { openScreen } from "../common/openScreen";
import { GuildModule, guildPorts } from "../guild/GuildModule";
import { GuildModuleEventType } from "../guild/GuildModuleEventType";
import { HangUpModule, HangUpModuleEventType } from "../hangup/HangUpModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { GuildWarEventType as Event } from "./types/GuildWarEventType";
import { ZoneNameMap } from "./types/GuildWarType";

export { GuildWarEventType } from "./types/GuildWarEventType";

interface EventContents {
  [Event.SelectChangeRouteOperateBtn]: [row: unknown];
  [Event.GuildWarRouteOver]: [lane: number];
}

export const idsOf = (lane: Lane | undefined): number[] => Array.from(lane?.entities ?? [], ({ baseInfo }) => baseInfo?.playerId ?? 0);

/** The war of the player's guild. */
@MVCRegister
export class GuildWarModule extends BaseModule {
  static get Ins(): GuildWarModule {
    return ins(GuildWarModule);
  }

  override readonly moduleId = Feature.GuildWar;
  declare readonly events: Carries<Event, EventContents>;
  private war: Partial<GuildWarInfoP_GuildWar_S2C> = {};
  private rounds: RoundDates[] = [];
  private lanes = new Map<number, LaneRecord>();
  private outcome: Outcome | undefined;
  private readonly mvps = new Map<string, Place[]>();
  private readonly guilds = new Map<number, Guild>();
  /** All players of the war by id. */
  readonly allCompetitor = new Dictionary<number, Player>();
  private readonly alarm = new Alarm();
  /** Whether the player has seen the war end, but not its result. */
  isResultDue = false;

  override askData(): void {
    GuildWarProxy.Ins.GetAllRoundStatusDtRequest([() => this.requestWar()]);
  }

  override onEnterGame(): void {
    const { GuildMain, GuildWar, GuildWarApply } = NoticeType;
    const isShown = (): boolean => !SDKMgr.Ins.isInReview && !SDKMgr.Ins.isModuleBlock(Feature.GuildWar);
    NoticeMgr.Ins.setChildType(GuildMain, GuildWar);
    NoticeMgr.Ins.registerCB(GuildWar, () => isShown() && this.canEnrol, this, Feature.GuildWar);
    NoticeMgr.Ins.registerCB(GuildWarApply, () => this.canEnrol, this, Feature.GuildWar);
    // Signing in at the guild can meet the last requirement.
    for (const event of [GuildModuleEventType.GuildPlayerGuildUpdate, GuildModuleEventType.GuildDevoteRResponse] as const) {
      GuildModule.Ins.addListener(event, () => ModuleMgr.Ins.requestData(this), this);
    }
    for (const event of [Event.SelfGuildInfoUpdate, Event.GuildWarStatusUpdate] as const) {
      this.addListener(event, () => HangUpModule.Ins.dispatchEvent(HangUpModuleEventType.UpdateBtns), this);
    }
    guildPorts.openWar.fill(() => openScreen(this.isAchieve && this.zoneInfo?.id ? "GuildWarMain2View" : "GuildWarAdvNoticeView"));
    guildPorts.warTip.fill(() => (this.canEnrol ? i18n("可报名") : ""));
  }

  private requestWar(): void {
    if (!GuildModule.Ins.isJoinGuild) return this.setWar({});
    GuildWarProxy.Ins.GetGuildWarInfoRequest();
    if ((this.getCurPhaseInfo()?.status ?? 0) >= Phase.Battle) GuildWarProxy.Ins.GetBattleRecordRequest();
  }

  // Server data

  setWar(war: Partial<GuildWarInfoP_GuildWar_S2C>): void {
    this.war = war;
    for (const side of [war.self, war.opponent]) {
      if (side?.guild) this.addPlayers([], [side.guild]);
      for (const { entities } of side?.routes ?? []) this.addPlayers(Array.from(entities ?? [], ({ baseInfo }) => baseInfo ?? {}));
    }
    for (const event of [Event.SelfGuildInfoUpdate, Event.OpponentInfoUpdate, Event.ZoneInfoUpdate, Event.ZmInfoUpdate] as const) {
      this.dispatchEvent(event);
    }
  }

  setBattle({ records, info }: Partial<BattleRecordP_GuildWar_S2C>): void {
    this.lanes = new Map(Array.from(records ?? [], (lane) => [lane.index!, lane]));
    this.outcome = info;
    this.dispatchEvent(Event.SelfGuildInfoUpdate);
  }

  private forgetBattle(): void {
    this.isResultDue = false;
    this.setBattle({});
  }

  setLight(zhaoMing: GuildWarInfoP_GuildWar_S2C["zhaoMing"]): void {
    this.war.zhaoMing = zhaoMing;
    this.dispatchEvent(Event.ZmInfoUpdate);
  }

  setRounds(rounds: Iterable<RoundDates>): void {
    this.rounds = [...rounds];
    this.waitForPhase();
  }

  setMvps({ roundNum = 0, guildId = 0, ranks }: GetMvpInfoR_GuildWar_S2C): void {
    this.mvps.set(`${roundNum} ${guildId}`, [...(ranks ?? [])]);
    this.dispatchEvent(Event.MvpInfoUpdate);
  }

  /** Stores players and guilds, which are looked up by id. */
  addPlayers(players: Iterable<Player>, guilds: Iterable<Guild> = []): void {
    for (const player of players) this.allCompetitor.add(player.playerId!, player);
    for (const guild of guilds) this.guilds.set(guild.id!, guild);
  }

  /** At the start of each phase, dispatches an update and requests the war's data again. Seconds may lie between two phases. */
  private waitForPhase(): void {
    this.alarm.stop();
    const now = TimerManager.Ins.getServerTime();
    const starts = this.phases.map(({ startDt }) => startDt).filter((startDt) => startDt > now);
    const end = this.getCurPhaseInfo()?.endDt ?? Infinity;
    this.alarm.set(starts.length ? Math.min(...starts) : end, () => {
      if ((this.getCurPhaseInfo()?.status ?? 0) <= Phase.Battle) this.forgetBattle();
      // The timetable ends with this round, or ended while the device slept: the next one is needed.
      if (!this.getCurPhaseInfo() || this.rounds.at(-1) === this.curRoundPhaseTiemInfo) this.askData();
      else {
        this.waitForPhase();
        this.requestWar();
      }
      this.dispatchEvent(Event.GuildWarStatusUpdate);
    });
  }

  // The war

  get self() {
    return this.war.self;
  }

  get opponent() {
    return this.war.opponent;
  }

  get zoneInfo() {
    return this.war.zoneInfo;
  }

  get zoneName(): string {
    return i18n(ZoneNameMap[this.zoneInfo?.warType as Zone] ?? ZoneNameMap[Zone.Normal]);
  }

  get lastEnroll() {
    return this.war.lastEnroll;
  }

  /** The flares that light the opponent's lanes. */
  get zhaoMing() {
    return this.war.zhaoMing;
  }

  /** Whether the guild's opponent is known, or that there is none. */
  get isMatched(): boolean {
    return (this.getCurPhaseInfo()?.status ?? Phase.Close) > Phase.GuildMatch;
  }

  /** Whether the opponent's lanes are dark, as they are before the battle. Flares light them. */
  get isDark(): boolean {
    const { status } = this.getCurPhaseInfo() ?? {};
    return !!this.opponent && (status === Phase.Adjust || status === Phase.LockTeam);
  }

  /** Reason why the player gets no reward for this war; empty if there is one. */
  get noRewardText(): string {
    if (!this.war.isUnpaid) return "";
    const paidRounds = ConfigMgr.getConstValue("GuildWarPaidNum");
    return this.self?.selfEnrolled ? i18n`每天前${paidRounds}场有奖励` : i18n("你没有报名，本场没有奖励");
  }

  /** Whether the war is on for the player's guild. */
  get isGameStart(): boolean {
    return GuildModule.Ins.isJoinGuild && !!this.getCurPhaseInfo();
  }

  /** The guild's values and the required minimums, in the order of `WAR_CONDITIONS`. */
  get conditions(): { value: number; minimum: number }[] {
    const { guild: { num = 0, fightCap = 0 } = {}, weekDevotes = 0 } = GuildModule.Ins.playerGuildDetail ?? {};
    const values = [num, fightCap, this.war.activeNum ?? weekDevotes];
    return values.map((value, i) => ({ value, minimum: ConfigMgr.getConstValue(WAR_CONDITIONS[i]!) }));
  }

  get isAchieve(): boolean {
    return this.conditions.every(({ value, minimum }) => value >= minimum);
  }

  /** Whether the player can sign up now. */
  get canEnrol(): boolean {
    const isOpen = this.isGameStart && this.getCurPhaseInfo()?.status === Phase.Adjust && this.isAchieve;
    return isOpen && !this.self?.selfEnrolled && !this.isEnrolledElsewhere && (this.zoneInfo?.id ?? 0) > 0;
  }

  /** Whether the player has signed up for another guild, which they have left since. */
  get isEnrolledElsewhere(): boolean {
    return ![0, GuildModule.Ins.playerGuild?.guildId].includes(this.lastEnroll?.guildId ?? 0);
  }

  get curRoundPhaseTiemInfo(): RoundDates | undefined {
    const now = TimerManager.Ins.getServerTime();
    return this.rounds.find(({ statusList }) => Array.from(statusList ?? []).some(({ startDt, endDt }) => startDt! <= now && now < endDt!));
  }

  getCurPhaseInfo(): Span | undefined {
    return this.getCurPhaseInfoByTime(TimerManager.Ins.getServerTime());
  }

  getCurPhaseInfoByTime(time: number): Span | undefined {
    return this.phases.find(({ startDt, endDt }) => startDt <= time && time < endDt);
  }

  private get phases(): Span[] {
    return this.rounds.flatMap(({ statusList }) => [...(statusList ?? [])]) as Span[];
  }

  /** Returns the next phase, even if it begins some seconds after the current one. */
  getNextPhaseInfo(): Span | undefined {
    const phase = this.getCurPhaseInfo();
    return phase && this.getCurPhaseInfoByTime(phase.endDt + 10);
  }

  getRoundDtsByRound(round: number): RoundDates | undefined {
    return this.rounds.find(({ roundNum }) => roundNum === round);
  }

  getBaseInfo(playerId: number): Player | undefined {
    return this.allCompetitor.getValue(playerId) ?? undefined;
  }

  getGuildInfo(guildId: number): Guild | undefined {
    return this.guilds.get(guildId);
  }

  getMvpInfoByRound(round: number, guildId: number): Place[] | undefined {
    return this.mvps.get(`${round} ${guildId}`);
  }

  getMyGuildBattleInfo(): Outcome | undefined {
    return this.outcome;
  }

  getRouteBattleRecordByRouteIndex(index: number): LaneRecord | undefined {
    return this.lanes.get(index);
  }

  getMyRouteInfoByRouteIndex(index: number): Lane | undefined {
    return Array.from(this.self?.routes ?? []).find((lane) => lane.index === index);
  }

  /** Returns the ids of the fighters on a lane, by guild. */
  sidesOf(index: number): Sides {
    const opponentLane = Array.from(this.opponent?.routes ?? []).find((lane) => lane.index === index);
    return [idsOf(this.getMyRouteInfoByRouteIndex(index)), idsOf(opponentLane)];
  }

  /** Returns the current state of a lane. */
  getLane(index: number): LaneView {
    const now = TimerManager.Ins.getServerTime();
    const record = this.lanes.get(index);
    // A lane without a duel may have no record.
    const hasResult = !!(record?.result || this.outcome?.result);
    return laneAt(this.sidesOf(index), { duels: [...(record?.records ?? [])], hasResult }, this.getCurPhaseInfo(), now);
  }

  getRouteStatueByRouteIndex(index: number): GuildWarBattleStatus {
    return this.getLane(index).status;
  }

  /** The season arena has a red dot of its own. */
  checkSeasonArenaRed(): boolean {
    return false;
  }
}
