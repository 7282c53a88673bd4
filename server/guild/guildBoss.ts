import { GuildTranscriptLO, GuildTranscriptRankingLO } from "@/config/guild";
import { CreepLO } from "@/config/battle";
import type { Fill } from "@/extension/socket/fields";
import {
  EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType, SBattleInfoP_Battle_S2C,
} from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import {
  type GuildTranscriptDetailInfo_GuildTranscript_S2C as BossInfo, GuildTranscriptInfoP_GuildTranscript_S2C,
} from "@/proxy/proto/GuildTranscriptProto";
import { EMailType_Mail_Enum as Letter, EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import { creepsOf } from "@/rules/battle/creeps";
import { sendMail } from "../mails";
import { duel } from "../modes/fight";
import { adsToday } from "../payment/ads";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { records, resetDaily } from "../records";
import { row, rows } from "../tables";
import type { World } from "../World";
import { type Guild, lifeOf } from "./Guild";
import { membersOf, playersBy } from "./guilds";

const MAX_ROUND = 15;
const MAIL_DAYS = 30;

const recordOf = records("GuildTranscript", () => ({ day: 0, num: 0, bought: 0, ads: 0, adDt: 0 }));
/** A player's challenges of today. */
export const challenges = (player: Player, now: number): ReturnType<typeof recordOf> =>
  resetDaily(recordOf(player), now, { num: 0, bought: 0 });

/** The players who have hurt a boss, the most damage first. */
const ranking = ({ hurt }: Guild, id: number): { playerId: number; damage: number }[] =>
  Object.entries(hurt[id] ?? {})
    .map(([playerId, damage]) => ({ playerId: Number(playerId), damage }))
    .sort((a, b) => b.damage - a.damage);

const sectionOf = (id: number): number => Math.ceil(id / 2);

export function bossInfo(guild: Guild, id: number, world: World): Fill<BossInfo> {
  const players = playersBy(guild.hurt[id] ?? {}, world);
  const killInfo = ranking(guild, id).flatMap(({ playerId, damage }) => {
    const attacker = players.find((player) => player.playerId === playerId);
    return attacker ? { baseInfo: baseInfo(attacker, world), hurt: damage } : [];
  });
  return { id, sectionId: sectionOf(id), killInfo };
}

export function progressOf(player: Player, guild: Guild, { now }: World) {
  const { num, bought, adDt, ...watched } = challenges(player, now);
  return { num, purchasedNum: bought, killedId: guild.killed, watchedAdNum: adsToday({ ...watched, adDt }, now), watchAdTime: adDt };
}

/** Lets a member attack the guild's boss, which keeps the damage for the next attack. */
export function attackGuildBoss(guild: Guild, player: Player, world: World): void {
  const id = guild.killed + 1;
  guild.hurt[id] ??= {};
  const hurt = guild.hurt[id];
  const lostLife = Object.values(hurt).reduce((sum, damage) => sum + damage, 0);
  const foes = creepsOf(row(GuildTranscriptLO, id)).map((foe) => ({ ...foe, hurt: lostLife }));
  const party = { player, feature: Feature.GuildTranscript };
  const { battle, lives } = duel(world, BattleType.EBattleTypeGuildTranscript, party, foes, { maxRound: MAX_ROUND });
  // Shown as a victory in any case, since only the damage counts.
  world.push(player, SBattleInfoP_Battle_S2C, { ...battle, result: Result.EBattleResultWin });
  const remainingLife = Object.values(lives[1]).reduce((sum, life) => sum + life, 0);
  hurt[player.playerId] = (hurt[player.playerId] ?? 0) + Math.max(0, lifeOf(id) - lostLife - remainingLife);
  if (remainingLife <= 0) defeatBoss(guild, id, world);
  for (const member of membersOf(guild, world)) {
    if (member === player || !world.isOnline(member)) continue;
    world.push(member, GuildTranscriptInfoP_GuildTranscript_S2C, {
      info: progressOf(member, guild, world), detailInfo: bossInfo(guild, guild.killed + 1, world),
    });
  }
}

/** Mails rewards to all who have hurt it. */
function defeatBoss(guild: Guild, id: number, world: World): void {
  guild.killed = id;
  const boss = row(GuildTranscriptLO, id);
  const { heroId } = row(CreepLO, creepsOf(boss)[0]!.code);
  const name: [Value, unknown] = [Value.EMailValueTypeCommon, ["", heroId, Entity.EEntityTypeHero]];
  const ranks = rows(GuildTranscriptRankingLO).all.filter(({ sectionId }) => sectionId === sectionOf(id));
  ranking(guild, id).forEach(({ playerId }, index) => {
    const player = world.playerOf(playerId);
    if (!player || world.isResident(player)) return;
    const rank = index + 1;
    const letter = { values: [name], attachs: boss.killRewards.triples, days: MAIL_DAYS };
    sendMail(world, player, { key: Letter.EMailTypeGuildKillReward, ...letter });
    const rankRow = ranks.find(({ rankUpper, rankLower }) => rankUpper <= rank && rank <= rankLower);
    if (!rankRow) return;
    const values = [name, [Value.EMailValueTypeText, rank]];
    sendMail(world, player, { ...letter, key: Letter.EMailTypeGuildBossHurt, values, attachs: [...rankRow.rewards] });
  });
}
