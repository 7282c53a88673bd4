import { ServerBossBossLO, ServerBossTargetLO } from "@/config/pve";
import { startOfServerWeek, WEEK } from "@/rules/serverZone";
import type { Fill } from "@/extension/socket/fields";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as ServerBossProto from "@/proxy/proto/ServerBossProto";
import type { ServerBossGuild_ServerBoss_S2C, ServerBossPlayer_ServerBoss_S2C } from "@/proxy/proto/ServerBossProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { board, guildBoard, payPlaces } from "../boards";
import { whenOver } from "../calendar";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { findGuild, guildOf, membersOf, ownGuildOf } from "../guild/guilds";
import { attackBoss, damageOfStage, payTargets } from "../modes/bosses";
import { hangUp } from "../modes/hangUp";
import type { Player } from "../Player";
import { records, resetWeekly } from "../records";
import { rows } from "../tables";
import type { World } from "../World";

const recordOf = records("ServerBoss", () => ({ day: 0, maxHurt: 0, targeted: [] as number[] }));

/** Each week has another boss, for which everybody starts anew. */
const thisWeek = (player: Player, { now }: World): ReturnType<typeof recordOf> =>
  resetWeekly(recordOf(player), now, { maxHurt: 0, targeted: [] });

function hurtOf(player: Player, { world, now }: { world: World; now: number }): number {
  if (world.isResident(player)) return damageOfStage(hangUp(player).record);
  const { day, maxHurt } = recordOf(player);
  return day === startOfServerWeek(now) ? maxHurt : 0;
}

const hurtOfGuild = ({ id = 0 }: { id?: number }, query: { world: World; now: number }): number =>
  membersOf(findGuild(id, query.world), query.world).reduce((sum, member) => sum + hurtOf(member, query), 0);

board(RankType.RankingTypePlayerServerBossHurt, hurtOf);
guildBoard(RankType.RankingTypeGuildServerBossHurt, hurtOfGuild);

whenOver("ServerBoss", startOfServerWeek, (world, last) => {
  for (const type of [RankType.RankingTypePlayerServerBossHurt, RankType.RankingTypeGuildServerBossHurt]) payPlaces(world, type, last);
});

function bossOf({ now }: World): ServerBossBossLO {
  const bosses = rows(ServerBossBossLO).all;
  return bosses[Math.floor(startOfServerWeek(now) / WEEK) % bosses.length]!;
}

interface Info {
  player: Fill<ServerBossPlayer_ServerBoss_S2C>;
  guild?: Fill<ServerBossGuild_ServerBoss_S2C>;
}

function infoOf(player: Player, world: World): Info {
  const { maxHurt, targeted } = thisWeek(player, world);
  const guild = guildOf(player, world);
  return { player: { maxHurt, targeted }, guild: guild && { hurt: hurtOfGuild(guild, { world, now: world.now }) } };
}

export default family("ServerBoss", Feature.ServerBoss, ServerBossProto, {
  GetServerBossInfo: (_message, { player, world }) => ({ ...infoOf(player, world), boss: { code: bossOf(world).code } }),

  Challenge(_message, session) {
    const { player, world } = session;
    ownGuildOf(player, world);
    attackBoss(session, BattleType.EBattleTypeServerBoss, bossOf(world), thisWeek(player, world));
    return infoOf(player, world);
  },

  GetHurtRewards({ code }, { player, world }) {
    ownGuildOf(player, world);
    const boss = bossOf(world);
    if (boss.code !== code) refuse(ErrorCode.ModeClosed);
    const clientReward = payTargets(player, thisWeek(player, world), boss.code, rows(ServerBossTargetLO).all);
    return { clientReward, ...infoOf(player, world) };
  },
});
