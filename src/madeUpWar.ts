import { List } from "./extension/basecore/List";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "./proxy/proto/GameDefProto";
import {
  type AOIMemberInfo_GuildFortress_S2C as Member, EMapGridType_GuildFortress_Enum as Kind, EPlayerState_GuildFortress_Enum as State,
  type GetWarFieldsInfoR_GuildFortress_S2C as WarField, type GridInfo_GuildFortress_S2C as Grid,
} from "./proxy/proto/GuildFortressProto";
import type { GuildFortressMapBaseDataVo } from "./rules/guildFortress/mapData";

const NAMES = Array.from({ length: 12 }, (_, i) => `Pack ${i + 1}`);
const FIGHTERS = 4;

export interface MadeUpWar {
  field: WarField;
  guilds: Guild[];
  grids: Grid[];
  members: Member[];
  /** Map index of each guild's home. */
  homes: number[];
}

/** Makes up a war without a server: a guild in each home, with a base next door, and fighters. The player is fighter 1 of guild 1. */
export function madeUpWar({ builds }: GuildFortressMapBaseDataVo, now: number): MadeUpWar {
  const places = [...builds]
    .map(([index, { buildType }]) => ({ index, buildType }))
    .filter(({ buildType }) => buildType > Kind.Obstacle);
  const homes = places.filter(({ buildType }) => buildType === Kind.Crystal).map(({ index }) => index);
  const grids = places.map(({ index, buildType }, i): Grid => {
    if (buildType === Kind.Crystal) return { id: index, ownerGuildId: homes.indexOf(index) + 1, hp: 100 };
    // Every second building has an owner.
    return { id: index, ownerGuildId: i % 2 ? (i % homes.length) + 1 : 0, hp: 20 };
  });
  const members = homes.flatMap((gridId, guild) =>
    Array.from({ length: FIGHTERS }, (_, i): Member => ({
      playerId: guild * FIGHTERS + i + 1, guildId: guild + 1, name: `${NAMES[guild]}.${i + 1}`, gridId, state: State.Normal, power: 100,
      fightCap: 1000 * (guild + 1) + i, serverId: 1, avatar: `head_${1001 + (guild % 10)}`, stateEndDt: now,
      continueKillCount: i ? 0 : guild % 4,
    })),
  );
  const guilds = homes.map((_, i): Guild => ({ id: i + 1, name: NAMES[i], serverId: 1, fightCap: 10_000 * (i + 1) }));
  const guildInfos = List.of(homes.map((crystalGridId, i) => ({ guildId: i + 1, crystalGridId })));
  return { field: { info: List.of(grids), allMemberInfo: List.of(members), guildInfos }, guilds, grids, members, homes };
}
