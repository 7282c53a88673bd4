import { ArenaRewardsLO } from "@/config/arena";
import { EntranceTimeLO } from "@/config/system";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EBattleResult_Battle_Enum as Result, type EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { SClientCost_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import type {
  SBattleRecord_SeasonArena_S2C, SChalInfo_SeasonArena_S2C, SSeasonArenaInfo_SeasonArena_S2C,
} from "@/proxy/proto/SeasonArenaProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { ARENA, arenaSeason, stakeOf } from "@/rules/arena";
import { periodsIn } from "@/rules/periods";
import { DAY, HOUR } from "@/rules/serverZone";
import { placeOf } from "../boards";
import { every } from "../calendar";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { randomInt } from "../random";
import { records, resetDaily } from "../records";
import type { Session } from "../Session";
import { settle } from "../settle";
import { shared } from "../shared";
import { row } from "../tables";
import type { World } from "../World";
import { duel } from "./fight";
import { hangUp } from "./hangUp";

interface Battle {
  uuid: string;
  at: number;
  /** Attacker and defender, with their points before and after. */
  sides: { id: number; before: number; after: number }[];
  result: Result;
}

interface ArenaOptions {
  name: "SeasonArena" | "ServerArena";
  feature: Feature;
  battleType: BattleType;
  /** Its board. */
  ranks: RankType;
  /** Residents beyond this stage take part. */
  opensAfterStage: number;
  isCrossServer?: boolean;
  /** The day's count for clients. */
  countOf: (today: Today) => number;
  /** Charges for a challenge, or refuses. */
  pay: (player: Player, today: Today) => Fill<SClientCost_GameDef_S2C> | undefined;
}

export interface Today {
  day: number;
  fought: number;
  bought: number;
  /** In the servers' arena: challenges bought with tickets. In the season's: tickets that the day has given. */
  added: number;
}

/** Battles kept for a player. */
const MAX_BATTLES = 20;
/** Seconds between two challenges of residents. */
const RESIDENTS_PAUSE = 900;
/** Rivals that a player can choose from. */
const OFFERED = 5;
/** They are drawn from so many players closest in points. */
const NEAREST = 12;
/** Residents join so many stages earlier, as weaker rivals for the first players. */
const EARLIER = 10;
/** Error code between two seasons. */
const ARENA_CLOSED = 190301;
/** While away, a challenge every so many hours, up to a limit. */
const VISITS = { hours: 8, most: 5 };
const DEMO = { points: 1340, battles: 3 };

/** An arena in which players take points from each other. */
export function pointsArena({ name, feature, battleType, ranks, opensAfterStage, isCrossServer, countOf, pay }: ArenaOptions) {
  const points = shared(name, () => ({ of: {} as Record<number, number> }), ({ of }, demo, world) => {
    for (const player of world.residents) {
      const { record } = hangUp(player);
      if (record > opensAfterStage - EARLIER) of[player.playerId] ??= 800 + 12 * record;
    }
    of[demo.playerId] = DEMO.points;
  });

  const recordOf = records(name, () => ({
    day: 0,
    fought: 0,
    bought: 0,
    added: 0,
    offered: [] as number[],
    battles: [] as Battle[],
    /** Challenges that residents made before this time have been added. */
    metDt: 0,
  }));
  const today = (player: Player, { now }: World): ReturnType<typeof recordOf> =>
    resetDaily(recordOf(player), now, { fought: 0, bought: 0, added: 0 });

  const pointsOf = ({ playerId }: Player, world: World): number | undefined => points(world).of[playerId];

  /** Returns a player's points, after adding them to the arena. */
  function join({ playerId }: Player, world: World): number {
    const { of } = points(world);
    of[playerId] ??= ARENA.start;
    return of[playerId];
  }

  function infoOf(player: Player, world: World): Fill<SSeasonArenaInfo_SeasonArena_S2C> {
    join(player, world);
    addMissedChallenges(player, world);
    const state = today(player, world);
    return {
      grade: pointsOf(player, world), rank: placeOf(player, world, ranks), dailyCount: countOf(state), buyCount: state.bought,
    };
  }

  /** Returns the rivals closest to the player's points. */
  function nearestRivals(player: Player, world: World): Player[] {
    const { of } = points(world);
    const grade = join(player, world);
    const entrants = world.players.filter(({ serverId }) => isCrossServer || serverId === player.serverId);
    const rivals = entrants.filter(({ playerId }) => of[playerId] !== undefined && playerId !== player.playerId);
    const distance = ({ playerId }: Player): number => Math.abs(of[playerId]! - grade);
    return rivals.sort((a, b) => distance(a) - distance(b)).slice(0, NEAREST);
  }

  /** Draws the rivals that the player can challenge next. */
  function offerRivals(player: Player, world: World): Fill<SChalInfo_SeasonArena_S2C>[] {
    const rivals = nearestRivals(player, world);
    while (rivals.length > OFFERED) rivals.splice(randomInt(rivals.length), 1);
    recordOf(player).offered = rivals.map(({ playerId }) => playerId);
    const entries = rivals.map((rival) => ({ baseInfo: baseInfo(rival, world), grade: pointsOf(rival, world) }));
    return entries.sort((a, b) => b.grade! - a.grade!);
  }

  /** Challenges from the time that the player was away. */
  function addMissedChallenges(player: Player, world: World): void {
    const state = recordOf(player);
    const visits = state.metDt ? Math.min(Math.floor((world.now - state.metDt) / HOUR / VISITS.hours), VISITS.most) : 0;
    if (!state.metDt || visits) state.metDt = world.now;
    for (let visit = visits; visit > 0; visit--) {
      const rivals = nearestRivals(player, world).filter((rival) => world.isResident(rival));
      if (rivals.length) challenge(rivals[randomInt(rivals.length)]!, player, world, { hoursAgo: (visit - 0.5) * VISITS.hours });
    }
  }

  /** Lets a player fight a rival. Both win or lose points, unless the battle only fills the demo account's history. Returns the changes. */
  function challenge(
    player: Player, rival: Player, world: World, { hoursAgo = 0, isHistory = false } = {},
  ): { grade: number; tGrade: number } {
    const playerPoints = join(player, world);
    const rivalPoints = join(rival, world);
    const { successRewards, failRewards } = row(ArenaRewardsLO, feature);
    const paid = (rewards: readonly Triple[]) => () => settle(player, [], rewards).clientReward;
    const { uuid, result } = duel(world, battleType, { player, feature }, { player: rival, feature }, {
      replay: { seconds: 7 * DAY, most: 100 },
      ...(!hoursAgo && { watchers: [player], onWin: paid(successRewards), onLoss: paid(failRewards) }),
    });
    const isWon = result === Result.EBattleResultWin;
    const change = isWon ? stakeOf(playerPoints, rivalPoints) : -stakeOf(rivalPoints, playerPoints);
    const sides = [
      { id: player.playerId, before: playerPoints, after: playerPoints + change },
      { id: rival.playerId, before: rivalPoints, after: rivalPoints - change },
    ];
    if (!isHistory) for (const { id, after } of sides) points(world).of[id] = after;
    const battle = { uuid, at: world.now - Math.round(hoursAgo * HOUR), sides, result };
    for (const fighter of [player, rival]) {
      if (!world.isResident(fighter)) recordOf(fighter).battles = [...recordOf(fighter).battles, battle].slice(-MAX_BATTLES);
    }
    return { grade: change, tGrade: -change };
  }

  function battleRecords(player: Player, world: World): Fill<SBattleRecord_SeasonArena_S2C>[] {
    if (player === world.demo && !recordOf(player).battles.length) {
      const rivals = nearestRivals(player, world);
      for (let hoursAgo = DEMO.battles; hoursAgo; hoursAgo--) {
        const rival = rivals[hoursAgo]!;
        if (hoursAgo % 2) challenge(player, rival, world, { hoursAgo, isHistory: true });
        else challenge(rival, player, world, { hoursAgo, isHistory: true });
      }
      // These battles have led to the present points.
      let after = join(player, world);
      for (const { sides } of recordOf(player).battles.toReversed()) {
        const own = sides.find(({ id }) => id === player.playerId)!;
        Object.assign(own, { before: after - (own.after - own.before), after });
        after = own.before;
      }
    }
    return recordOf(player).battles.flatMap(({ uuid, at, sides, result }) => {
      const [attack, defence] = sides.map(({ id, before, after }) => {
        const fighter = world.playerOf(id);
        return fighter && { info: baseInfo(fighter, world), key: JSON.stringify({ pKey: before, rKey: after }) };
      });
      if (!attack || !defence) return [];
      return {
        battleUuid: uuid, battleDt: at, result,
        attackBaseInfo: attack.info, attackKeyStr: attack.key, defenceBaseInfo: defence.info, defenceKeyStr: defence.key,
      };
    });
  }

  const isOpen = ({ now }: World): boolean =>
    arenaSeason(now, periodsIn(row(EntranceTimeLO, Feature.SeasonArena)))?.isOpen ?? true;

  /** Residents also challenge players. */
  every(RESIDENTS_PAUSE, (world, serverId) => {
    const residents = world.residentsOf(serverId).filter((resident) => pointsOf(resident, world) !== undefined);
    const resident = residents[randomInt(residents.length)];
    if (!resident || !isOpen(world)) return;
    const rivals = nearestRivals(resident, world);
    if (rivals.length) challenge(resident, rivals[randomInt(rivals.length)]!, world);
  });

  return {
    today, infoOf, pointsOf,
    /** Moves all points halfway to the start value. */
    startSeason(world: World): void {
      const { of } = points(world);
      for (const [id, grade] of Object.entries(of)) of[Number(id)] = Math.round((grade + ARENA.start) / 2);
    },
    handlers: {
      Challenge({ playerId = 0 }: { playerId?: number }, session: Session) {
        const { player, world } = session;
        if (!isOpen(world)) refuse(ARENA_CLOSED);
        if (!recordOf(player).offered.includes(playerId)) refuse(ErrorCode.Missing);
        const rival = world.findPlayer(playerId);
        const state = today(player, world);
        const clientCost = pay(player, state);
        state.fought++;
        const changes = challenge(player, rival, world);
        countDeed(session, When.ArenaChallengeTimes);
        return { ...changes, clientCost, info: infoOf(player, world), chalList: offerRivals(player, world) };
      },
      Refresh: (_message: object, { player, world }: Session) => ({ chalList: offerRivals(player, world) }),
      GetBattleRecord: (_message: object, { player, world }: Session) => ({ records: battleRecords(player, world) }),
    },
  };
}
