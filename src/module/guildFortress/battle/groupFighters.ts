import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import type { GuildFortressBattlePlayerInfoVo as Player } from "./GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "./GuildFortressBattleMgr";

/** Two opponents. The right id is 0 for the building's guard. */
export interface Pair {
  leftPlayerId: number;
  rigthPlayerId: number;
}

/** Returns the fighters who are in a building or on the way there, in order of arrival, as allies, enemies and fights. */
export function groupFighters(buildId: number): { mates: Player[]; enemies: Player[]; fights: Pair[] } {
  const war = GuildFortressBattleMgr.Ins;
  const myGuildId = war.myGuildInfo?.id;
  const mates: Player[] = [];
  const enemies: Player[] = [];
  const fights: Pair[] = [];
  const pairedIds = new Set<number>();
  for (const player of war.getBuildShowPlayers(buildId)) {
    const { playerId, curState, guildId } = player;
    if (curState !== State.Fight) {
      (guildId === myGuildId ? mates : enemies).push(player);
      continue;
    }
    const fight = war.getFightInfo(playerId);
    if (!fight || pairedIds.has(playerId)) continue;
    fights.push({ leftPlayerId: playerId, rigthPlayerId: fight.targetId });
    pairedIds.add(playerId).add(fight.targetId);
  }
  return { mates, enemies, fights };
}
