import { type GuildAvatarLO, type GuildIconLO, GuildSkillLO } from "@/config/guild";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { unlockPorts } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { EChatChannelType_Chat_Enum as Channel } from "@/proxy/proto/ChatProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { GuildBaseInfo_GameDef_S2C as Guild, GuildSkill_GameDef_S2C as Learned } from "@/proxy/proto/GameDefProto";
import type {
  Apply_Guild_S2C as Applicant, GuildDetail_Guild_S2C as GuildDetail, GuildMember_Guild_S2C as Member, GuildUpdateP_Guild_S2C,
  PlayerGuild_Guild_S2C as PlayerGuild, SGuildActionLog_Guild_S2C as LogEntry,
} from "@/proxy/proto/GuildProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { GuildSkillProxy } from "@/proxy/proxy/GuildSkillProxy";
import { GuildTranscriptProxy } from "@/proxy/proxy/GuildTranscriptProxy";
import type { DataOf } from "@/rules/activity";
import { redWrap } from "@/rules/activity/redWrap";
import { flagPieceUntil, guildSkillCode, hasPermission, meetsSkills, WAR_PRIZE } from "@/rules/guild";
import { startOfServerDay } from "@/rules/serverZone";
import { unlockTypesBy } from "@/rules/unlocks";
import { ActivityModule } from "../activity/ActivityModule";
import { ChatModule, isWorldClosed } from "../chat/ChatModule";
import { CommonModule } from "../common/CommonModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { HangUpModule } from "../hangup/HangUpModule";
import { HangUpModuleEventType } from "../hangup/HangUpModuleEventType";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { WalletModule } from "../wallet/WalletModule";
import { GuildBoss } from "./GuildBoss";
import { GuildModuleEventType as Event } from "./GuildModuleEventType";

export { GuildModuleEventType } from "./GuildModuleEventType";

/** By profession, type and level. */
type SkillTable = Dictionary<number, Dictionary<number, Dictionary<number, GuildSkillLO>>>;

function arrangeSkills(): SkillTable {
  const byProfession: SkillTable = new Dictionary();
  for (const row of GuildSkillLO.rows) {
    const byType = byProfession.getValue(row.professionType) ?? new Dictionary<number, Dictionary<number, GuildSkillLO>>();
    const byLevel = byType.getValue(row.type) ?? new Dictionary<number, GuildSkillLO>();
    byLevel.add(row.level, row);
    byType.add(row.type, byLevel);
    byProfession.add(row.professionType, byType);
  }
  return byProfession;
}

const SIGN_IN_KEY = "GuildDevote";

/** Servers may still list deleted players, without their data. */
const hasData = ({ baseInfo }: Member | Applicant): boolean => !!baseInfo?.playerId;

/** The red dot of each profession's skills. */
export const SKILL_DOTS = [
  NoticeType.GuildWarriorSkill, NoticeType.GuildEnchanterSkill, NoticeType.GuildAssassinatorSkill, NoticeType.GuildPastorSkill,
  NoticeType.GuildAssistorSkill, NoticeType.GuildShooterSkill,
];

export const guildPorts = {
  /** Text on what members can do in the war now. */
  warTip: port(() => ""),
  openWar: port(() => {}),
};

/** The player's guild: its members, red packets and skills. Its boss is in the base class. */
@MVCRegister
export class GuildModule extends GuildBoss {
  static get Ins(): GuildModule {
    return ins(GuildModule);
  }

  override readonly moduleId = Feature.Guild;
  override readonly isDaily = true;
  private guildRequest: SentRequest | undefined;

  override onEnterGame(): void {
    super.onEnterGame();
    JumpMgr.Ins.addModuleJumpConfig(Feature.Guild, () => this.jumpToGuild());
    this.devote = WalletModule.Ins.getCurrency(Currency.EPropertyTypeDevote);
    WalletModule.Ins.addListener(Currency.EPropertyTypeDevote, this.onDevote, this);
    HangUpModule.Ins.addListener(HangUpModuleEventType.ChallengeInfoUpdate, () => {
      // Repeats a failed request. Otherwise members would see guilds to join until the next login.
      if (!this._playerGuild && this.guildRequest?.outcome !== undefined) this.askData();
    }, this);
    this.registerRedDots();
  }

  override askData(): void {
    this.guildRequest = GuildProxy.Ins.GetPlayerGuildRequest([() => this.requestBoss()]);
    GuildSkillProxy.Ins.GetGuildSkillInfoRequest();
  }

  protected get bossRequests(): GuildTranscriptProxy {
    return GuildTranscriptProxy.Ins;
  }

  /** Opens the guild's main screen, or the list of guilds to join. */
  jumpToGuild(): void {
    const view = this.isJoinGuild ? "GuildMainView" : "GuildApplicationView";
    if (!UIMgr.Ins.isOpen(view)) openScreen(view);
  }

  // Membership

  private _playerGuild: PlayerGuild | undefined;
  private detail: GuildDetail | undefined;
  /** By player id. A deleted player has none: the key is the member itself. */
  private members = new Map<number | Member, Member>();
  guildLog: readonly LogEntry[] = [];

  get isJoinGuild(): boolean {
    return !!this._playerGuild?.guildId;
  }

  /** Also set for players without a guild. */
  get playerGuild(): PlayerGuild | undefined {
    return this._playerGuild;
  }

  get playerGuildDetail(): GuildDetail | undefined {
    return this.detail;
  }

  /** The highest posts first, then the strongest. */
  get memberList(): List<Member> {
    const power = ({ baseInfo }: Member): number => baseInfo?.fightCap ?? 0;
    return List.of([...this.members.values()].filter(hasData).sort((a, b) => b.position! - a.position! || power(b) - power(a)));
  }

  /** Includes deleted players whom the server still lists, unlike `memberList`. */
  get memberCount(): number {
    return this.members.size;
  }

  getMemberByPlayerId(playerId: number): Member | undefined {
    return this.members.get(playerId);
  }

  /** Whether the player's post allows something. */
  hasPermission(deed: Parameters<typeof hasPermission>[1]): boolean {
    return hasPermission(this._playerGuild?.position ?? 0, deed);
  }

  get canSignIn(): boolean {
    const { guildId, lastDevoteDt } = this._playerGuild ?? {};
    if (!guildId) return false;
    if (lastDevoteDt !== undefined) return lastDevoteDt < startOfServerDay(TimerManager.Ins.getServerTime());
    return UserCacheMgr.Ins.getTodayData(SIGN_IN_KEY) !== guildId;
  }

  /** Remembers today's sign-in, which some servers don't tell. */
  onSignedIn(): void {
    UserCacheMgr.Ins.saveTodayData(SIGN_IN_KEY, this._playerGuild?.guildId);
  }

  getGuildBaseInfo(): void {
    GuildProxy.Ins.GetPlayerGuildRequest();
  }

  /** The data of the player's guild, as a message for `guildUpdate`. */
  get lastUpdate(): Partial<GuildUpdateP_Guild_S2C> {
    return {
      playerGuild: this._playerGuild, playerGuildDetail: this.detail, memberList: List.of(this.members.values()),
      applyList: List.of(this.applicants), guildIds: List.of(this.appliedGuildIds),
    };
  }

  /** Replaces the data of the player's guild. */
  guildUpdate({ playerGuild, playerGuildDetail, memberList, applyList, guildIds }: Partial<GuildUpdateP_Guild_S2C>): void {
    const oldPlayerGuild = this._playerGuild;
    const oldLevel = unlockPorts.guildLevel();
    this._playerGuild = playerGuild;
    this.detail = playerGuildDetail;
    const isOtherGuild = oldPlayerGuild?.guildId !== playerGuild?.guildId;
    // A guild has members: a message without any leaves out its lists.
    if (isOtherGuild || memberList) {
      this.members = new Map(Array.from(memberList ?? [], (member) => [member.baseInfo?.playerId || member, member]));
      this.applicants = [...(applyList ?? [])].filter(hasData);
    }
    this.appliedGuildIds = new Set(guildIds ?? []);
    if (isOtherGuild) this.onGuildChange(oldPlayerGuild);
    if (isOtherGuild || oldPlayerGuild?.position !== playerGuild?.position) this.dispatchEvent(Event.GuildPlayerGuildUpdate);
    // At the login, what the guild's level has unlocked isn't news.
    if (!oldPlayerGuild) CommonModule.Ins.skipOpenModules(unlockTypesBy("guildLevel"));
    if (unlockPorts.guildLevel() !== oldLevel) HangUpModule.Ins.checkOpened("guildLevel");
    this.dispatchEvent(Event.GuildDetailUpdate);
    this.dispatchEvent(Event.MemberUpdate);
  }

  private onGuildChange(oldPlayerGuild: PlayerGuild | undefined): void {
    this.guildLog = [];
    this.forgetBoss();
    if (!oldPlayerGuild) return;
    ChatModule.Ins.resetChannel(Channel.EChatChannelTypeGuild);
    if (this.isJoinGuild) this.requestBoss();
    else this.onGuildLeft(oldPlayerGuild);
  }

  private onGuildLeft(oldPlayerGuild: PlayerGuild): void {
    // Without a guild, the main screen's chat would stay empty on the guild's channel.
    const isEmpty = ChatModule.Ins.curChannel === Channel.EChatChannelTypeGuild;
    if (isEmpty && !isWorldClosed()) ChatModule.Ins.curChannel = Channel.SameServer;
    // Leaving changes the time of leaving, being removed doesn't.
    const isRemoved = oldPlayerGuild.guildId && this._playerGuild?.lastQuitGuildDt === oldPlayerGuild.lastQuitGuildDt;
    if (isRemoved) PopMgr.Ins.show(i18n("你被踢出了联盟"));
  }

  clearGuildCache(): void {
    this.guildUpdate({});
  }

  removeMemberByPlayerId(playerId: number): Member | undefined {
    const member = this.members.get(playerId);
    this.members.delete(playerId);
    return member;
  }

  setLog(log: Iterable<LogEntry>): void {
    this.guildLog = [...log];
    this.dispatchEvent(Event.GuildLogUpdate);
  }

  /** Whether the guild has a piece for its flag, until when (0 for ever), and how it gets it. */
  checkGuildAvatarUnlock(piece: GuildIconLO | GuildAvatarLO): { isUnlock: boolean; dt: number; tip: string } {
    const { guild, iconList: won } = this.detail ?? {};
    const until = flagPieceUntil(piece, { level: guild?.level, won }, TimerManager.Ins.getServerTime());
    const { condition } = piece;
    const levelTip = condition ? i18n`联盟等级达到${condition}级` : i18n("所有联盟均可使用");
    return { isUnlock: until !== undefined, dt: until ?? 0, tip: condition === WAR_PRIZE ? i18n("联盟战赛季夺冠后可用一天") : levelTip };
  }

  // Applications

  /** The guilds to join, or those that a search has found. */
  guildList: readonly Guild[] = [];
  private appliedGuildIds = new Set<number>();
  /** Applicants, if the player may accept them. */
  applicants: readonly Applicant[] = [];

  isApplied(guildId: number): boolean {
    return this.appliedGuildIds.has(guildId);
  }

  /** Handles an update that others have caused, and reports rejected applications. */
  onUpdatePush(update: GuildUpdateP_Guild_S2C): void {
    const oldApplications = this.appliedGuildIds;
    this.guildUpdate(update);
    if (this.isJoinGuild) return;
    for (const id of oldApplications) {
      const { name } = this.guildList.find((guild) => guild.id === id) ?? {};
      if (!this.appliedGuildIds.has(id)) PopMgr.Ins.show(name ? i18n`${name}谢绝了你的申请` : i18n("你的入盟申请被谢绝了"));
    }
  }

  // Red packets, an activity

  get redEnvelopeActCode(): number {
    return ConfigMgr.getConstJson<number>("RedWrapActivityCode") ?? 0;
  }

  /** Number of red packets that can still be taken today. */
  getRedEnvelopeNum(): number {
    const { redWrapMax, redWrapNum } = this.packets;
    return Math.max(redWrapMax - redWrapNum, 0);
  }

  /** Id of the player who left the current red packet, or 0. */
  getRedEnvelopePlayerId(): number {
    return this.packets.playerId;
  }

  private get packets(): DataOf<typeof redWrap> {
    return ActivityModule.Ins.dataOf(this.redEnvelopeActCode, redWrap);
  }

  // Skills

  /** Highest type of the junior skills. Those above it are superior ones. */
  static readonly JuniorMaxType = 8;
  /** Whether the player has visited the training centre, which ends its red dots. */
  hasCloseGuildSkillView = false;
  private skills: ReadonlyMap<number, number> | undefined;
  private skillTable: SkillTable | undefined;
  private devote = 0;
  private hasGainedDevote = false;

  set skillList(list: Iterable<Learned>) {
    this.skills = new Map(Array.from(list, ({ code = 0, level = 0 }) => [code, level]));
  }

  get guildSkillCfg(): SkillTable {
    this.skillTable ??= arrangeSkills();
    return this.skillTable;
  }

  getSkillLevel(professionType: number, type: number): number {
    return this.skills?.get(guildSkillCode(professionType, type)) ?? 0;
  }

  getSkillRow(professionType: number, type: number, level: number): GuildSkillLO | undefined {
    return this.guildSkillCfg.getValue(professionType)?.getValue(type)?.getValue(level);
  }

  checkCondition(professionType: number, type: number, level: number): boolean {
    const row = this.getSkillRow(professionType, type, level);
    return !!row && meetsSkills(row, (requiredType) => this.getSkillLevel(professionType, requiredType));
  }

  checkEnough({ costs }: GuildSkillLO): boolean {
    return EntityDataLoader.Ins.checkEnough(costs.triples);
  }

  private hasSkillToLearn(professionType: number): boolean {
    const isNews = this.hasGainedDevote && !this.hasCloseGuildSkillView;
    if (!this.skills || !this.isJoinGuild || !isNews) return false;
    return [...(this.guildSkillCfg.getValue(professionType)?.getKeys() ?? [])].some((type) => {
      const next = this.getSkillRow(professionType, type, this.getSkillLevel(professionType, type) + 1);
      if (!next) return false;
      const isOpen = type <= GuildModule.JuniorMaxType || this.checkCondition(professionType, type, next.level);
      return isOpen && this.checkEnough(next);
    });
  }

  private onDevote(): void {
    const devote = WalletModule.Ins.getCurrency(Currency.EPropertyTypeDevote);
    this.hasGainedDevote ||= devote > this.devote;
    this.devote = devote;
  }

  // Red dots

  private registerRedDots(): void {
    const { GuildMain, GuildManager, GuildSkill, GuildSignIn, GuildApply, GuildRedEnvelope } = NoticeType;
    NoticeMgr.Ins.setChildType(GuildMain, [GuildManager, GuildSkill, NoticeType.GuildBoss, GuildRedEnvelope]);
    NoticeMgr.Ins.setChildType(GuildManager, [GuildSignIn, GuildApply]);
    NoticeMgr.Ins.setChildType(GuildSkill, SKILL_DOTS);
    NoticeMgr.Ins.registerCB(GuildSignIn, () => this.canSignIn, this, Feature.Guild);
    NoticeMgr.Ins.registerCB(GuildApply, () => this.applicants.length, this, Feature.Guild);
    SKILL_DOTS.forEach((key, i) => NoticeMgr.Ins.registerCB(key, () => this.hasSkillToLearn(i + 1), this, Feature.Guild));
    const packetsLeft = (): boolean | number => this.isJoinGuild && !!this.getRedEnvelopePlayerId() && this.getRedEnvelopeNum();
    NoticeMgr.Ins.registerCB(GuildRedEnvelope, packetsLeft, this, Feature.Guild);
  }
}

unlockPorts.guildLevel.fill(() => GuildModule.Ins.playerGuildDetail?.guild?.level ?? 0);
