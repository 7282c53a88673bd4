import { i18n } from "@/extension/language/i18n";
import { List } from "@/extension/basecore/List";
import { escapeRichText } from "@/engine/richText";
import {
  type AOIMemberInfo_GuildFortress_S2C as Member, type ContinueKillBroadcastP_GuildFortress_S2C as Streak,
  EMapGridType_GuildFortress_Enum as Kind,
  type ShutdownBroadcastP_GuildFortress_S2C as Shutdown,
} from "@/proxy/proto/GuildFortressProto";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import { FortressLand } from "./FortressLand";
import {
  type GuildFortressBattleBuildInfoVo as Build, GuildFortressBattleEvent as Event, type GuildFortressBattleGuildInfoVo as Guild,
  type GuildFortressBattlePlayerInfoVo as Player,
} from "./GuildFortressBattleEnum";

/** A temporary message on the screen, identified by `messageId`. */
export interface GuildFortressBattleBaseShowInfoVo {
  messageId: number;
  endDt: number;
}

export interface ChallengeTip extends GuildFortressBattleBaseShowInfoVo {
  challengeId: number;
}
export interface ContinueKillTip extends GuildFortressBattleBaseShowInfoVo {
  playerId: number;
  killNum: number;
}
export interface VictoryTip extends GuildFortressBattleBaseShowInfoVo {
  winId: number;
  loseId: number;
}
export interface AttackHomeTip extends GuildFortressBattleBaseShowInfoVo {
  attackId: number;
}
/** A report in rich text. */
export interface Broadcast extends GuildFortressBattleBaseShowInfoVo {
  BroadcastTypeString: string;
  BroadcastString: string;
}

export type TipEvent = (typeof Event)[`${string}ShowInfoUpdate` & keyof typeof Event];

/** Messages that are shown one after the other, for some seconds each. */
class Queue<T extends GuildFortressBattleBaseShowInfoVo> {
  readonly list = new List<T>();

  constructor(readonly event: TipEvent) {}

  /** Removes the messages that end by a time. Returns whether there were any. */
  removeExpired(now: number): boolean {
    const expired = this.list.filter(({ endDt }) => endDt <= now);
    for (const tip of expired) this.list.remove(tip);
    return expired.length > 0;
  }
}

const GOOD = "74ffb9";
const BAD = "ff8874";
const NEWS = "edb0ff";
const PLACE = "7df0f1";

const paint = (text: string, color: string): string => `<color=#${color}>${text}</c>`;
const outline = (text: string): string => `<outline color=#000000 width=2>${text}</outline>`;
const nameOf = ({ serverId, name }: Guild): string => paint(escapeRichText(`S${serverId}-${name}`), BAD);

/** Messages of the war to the player. */
export abstract class FortressTips extends FortressLand {
  private lastMessageId = 0;
  private readonly challenges = new Queue<ChallengeTip>(Event.ChallengeShowInfoUpdate);
  private readonly streaks = new Queue<ContinueKillTip>(Event.ContinueKillShowInfoUpdate);
  private readonly shutdowns = new Queue<VictoryTip>(Event.ShutDownShowInfoUpdate);
  private readonly defeats = new Queue<VictoryTip>(Event.DefeatShowInfoUpdate);
  private readonly homeAttacks = new Queue<AttackHomeTip>(Event.AttackHomeShowInfoUpdate);
  private readonly reports = new Queue<Broadcast>(Event.BroadcastShowInfoUpdate);
  private readonly tips = [this.challenges, this.streaks, this.shutdowns, this.defeats, this.homeAttacks];

  readonly challengeShowInfoList = this.challenges.list;
  readonly continueKillShowInfoList = this.streaks.list;
  readonly shutDownShowInfoList = this.shutdowns.list;
  readonly defeatShowInfoList = this.defeats.list;
  readonly attackHomeShowInfoList = this.homeAttacks.list;
  readonly broadcastInfoList = this.reports.list;

  override clear(): void {
    super.clear();
    for (const { list } of [...this.tips, this.reports]) list.clear();
  }

  private addTip<T extends GuildFortressBattleBaseShowInfoVo>(
    { list, event }: Queue<T>, tip: Omit<T, keyof GuildFortressBattleBaseShowInfoVo>,
  ): void {
    const startDt = list.get(list.length - 1)?.endDt ?? this.now;
    this.lastMessageId++;
    list.add({ ...tip, messageId: this.lastMessageId, endDt: startDt + this.war.warShowInfoTime } as T);
    this.dispatchEvent(event);
  }

  /** Removes expired messages. Reports stay until the screen has shown them. */
  protected dropOldTips(): void {
    for (const queue of this.tips) if (queue.removeExpired(this.now)) this.dispatchEvent(queue.event);
  }

  protected override onPlayerChange(player: Player, before: Player, member?: Member): void {
    const lastFight = this.getFightInfo(player.playerId);
    super.onPlayerChange(player, before, member);
    const { playerId, curState, guildId, gridId } = player;
    const myGuild = this.myGuildInfo;
    const fight = this.getFightInfo(playerId);
    if (curState === State.Fight && fight) {
      if (playerId === this.playerId && !fight.isChallenge) this.addTip(this.challenges, { challengeId: fight.targetId });
      if (myGuild && guildId !== myGuild.id && !fight.targetId && gridId === myGuild.homeId) {
        this.homeAttacks.list.clear();
        this.addTip(this.homeAttacks, { attackId: playerId });
      }
    }
    const hasWon = lastFight && lastFight.oldContinueKillCount < player.continueKillCount;
    if (before.curState === State.Fight && curState !== State.Fight && myGuild?.id === guildId && hasWon) {
      this.addTip(this.defeats, { winId: playerId, loseId: lastFight.targetId });
    }
  }

  onContinueKillBroadcastPPush({ playerId, continueKillCount: killNum = 0 }: Streak): void {
    if (playerId && this.isMate(playerId, "连杀")) this.addTip(this.streaks, { playerId, killNum });
  }

  onShutdownBroadcastPPush({ winnerId: winId, loserId: loseId }: Shutdown): void {
    if (winId && loseId && this.isMate(winId, "终结连杀")) this.addTip(this.shutdowns, { winId, loseId });
  }

  private isMate(playerId: number, news: string): boolean {
    const player = this.getPlayerInfo(playerId);
    const myGuild = this.myGuildInfo;
    if (!player) this.log(`找不到${news}玩家数据`, playerId);
    else if (!myGuild) this.log(`${news}数据下推找不到自己的公会数据`);
    return !!player && player.guildId === myGuild?.id;
  }

  private addReport(title: string, color: string, text: string): void {
    this.addTip(this.reports, { BroadcastTypeString: outline(paint(title, color)), BroadcastString: outline(text) });
  }

  protected override onOwnerChange(build: Build, oldGuildId: number): void {
    const taker = this.getGuildInfo(build.guildId);
    const loser = this.getGuildInfo(oldGuildId);
    const myGuildId = this.myGuildInfo?.id;
    const place = paint(build.name, PLACE);
    if (build.guildId && !taker) this.log("找不到夺取建筑的公会信息", build.guildId);
    if (oldGuildId && !loser) this.log("找不到被夺建筑的公会信息", oldGuildId);
    if (taker && myGuildId) {
      const isMine = taker.id === myGuildId;
      if (oldGuildId === myGuildId) this.addReport(i18n("损报"), BAD, i18n`我方${place}被${nameOf(taker)}抢占！`);
      else if (isMine && loser) this.addReport(i18n("捷报"), GOOD, i18n`我方联盟兄弟从${nameOf(loser)}手中抢占了${place}！`);
      else if (isMine && !oldGuildId) this.addReport(i18n("捷报"), GOOD, i18n`我方占领了${place}！`);
    }
    if (taker && build.buildType === Kind.Core) this.addReport(i18n("战报"), NEWS, i18n`${place}已被${nameOf(taker)}占领！`);
    super.onOwnerChange(build, oldGuildId);
  }

  protected override onDefeat(guild: Guild): void {
    const killer = this.getGuildInfo(guild.killerId);
    if (!killer) return this.log("找不到击败者公会信息", guild.killerId);
    const [title, color] = guild.id === this.myGuildInfo?.id ? [i18n("损报"), BAD] : [i18n("捷报"), GOOD];
    this.addReport(title, color, i18n`${nameOf(killer)}已将${nameOf(guild)}击败，${nameOf(guild)}成员被淘汰！`);
  }
}
