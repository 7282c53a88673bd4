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
    const from = list.get(list.length - 1)?.endDt ?? this.now;
    list.add({ ...tip, messageId: ++this.lastMessageId, endDt: from + this.war.warShowInfoTime } as T);
    this.dispatchEvent(event);
  }

  /** Removes expired messages. Reports stay until the screen has shown them. */
  protected dropOldTips(): void {
    for (const { list, event } of this.tips) {
      const old = list.filter(({ endDt }) => endDt <= this.now);
      for (const tip of old as List<never>) (list as List<never>).remove(tip);
      if (old.length) this.dispatchEvent(event);
    }
  }

  protected override onPlayerChange(player: Player, before: Player, member?: Member): void {
    const past = this.getFightInfo(player.playerId);
    super.onPlayerChange(player, before, member);
    const { playerId, curState, guildId, gridId } = player;
    const own = this.myGuildInfo;
    const fight = this.getFightInfo(playerId);
    if (curState === State.Fight && fight) {
      if (playerId === this.playerId && !fight.isChallenge) this.addTip(this.challenges, { challengeId: fight.targetId });
      if (own && guildId !== own.id && !fight.targetId && gridId === own.homeId) {
        this.homeAttacks.list.clear();
        this.addTip(this.homeAttacks, { attackId: playerId });
      }
    }
    const hasWon = past && past.oldContinueKillCount < player.continueKillCount;
    if (before.curState === State.Fight && curState !== State.Fight && own?.id === guildId && hasWon) {
      this.addTip(this.defeats, { winId: playerId, loseId: past.targetId });
    }
  }

  onContinueKillBroadcastPPush({ playerId, continueKillCount: killNum = 0 }: Streak): void {
    if (playerId && this.isMate(playerId, "连杀")) this.addTip(this.streaks, { playerId, killNum });
  }

  onShutdownBroadcastPPush({ winnerId: winId, loserId: loseId }: Shutdown): void {
    if (winId && loseId && this.isMate(winId, "终结连杀")) this.addTip(this.shutdowns, { winId, loseId });
  }

  private isMate(playerId: number, news: string): boolean {
    const [player, own] = [this.getPlayerInfo(playerId), this.myGuildInfo];
    if (!player) this.log(`找不到${news}玩家数据`, playerId);
    else if (!own) this.log(`${news}数据下推找不到自己的公会数据`);
    return !!player && player.guildId === own?.id;
  }

  private addReport(title: string, color: string, text: string): void {
    this.addTip(this.reports, { BroadcastTypeString: outline(paint(title, color)), BroadcastString: outline(text) });
  }

  protected override onOwnerChange(build: Build, before: number): void {
    const [taker, loser] = [this.getGuildInfo(build.guildId), this.getGuildInfo(before)];
    const own = this.myGuildInfo?.id;
    const place = paint(build.name, PLACE);
    if (build.guildId && !taker) this.log("找不到夺取建筑的公会信息", build.guildId);
    if (before && !loser) this.log("找不到被夺建筑的公会信息", before);
    if (taker && own) {
      if (before === own) this.addReport(i18n("损报"), BAD, i18n`我方${place}被${nameOf(taker)}抢占！`);
      else if (taker.id === own && loser) this.addReport(i18n("捷报"), GOOD, i18n`我方联盟兄弟从${nameOf(loser)}手中抢占了${place}！`);
      else if (taker.id === own && !before) this.addReport(i18n("捷报"), GOOD, i18n`我方占领了${place}！`);
    }
    if (taker && build.buildType === Kind.Core) this.addReport(i18n("战报"), NEWS, i18n`${place}已被${nameOf(taker)}占领！`);
    super.onOwnerChange(build, before);
  }

  protected override onDefeat(guild: Guild): void {
    const killer = this.getGuildInfo(guild.killerId);
    if (!killer) return this.log("找不到击败者公会信息", guild.killerId);
    const [title, color] = guild.id === this.myGuildInfo?.id ? [i18n("损报"), BAD] : [i18n("捷报"), GOOD];
    this.addReport(title, color, i18n`${nameOf(killer)}已将${nameOf(guild)}击败，${nameOf(guild)}成员被淘汰！`);
  }
}
