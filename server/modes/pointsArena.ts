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
import { type Player, records, resetDaily } from "../Player";
import { baseInfo } from "../profile";
import { randomInt } from "../random";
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

interface Terms {
  name: "SeasonArena" | "ServerArena";
  feature: Feature;
  battleType: BattleType;
  /** Its board. */
  ranks: RankType;
  /** Residents beyond this stage take part. */
  opensAfter: number;
  isCommon?: boolean;
  /** The day's count for clients. */
  countOf: (today: Today) => number;
  /** Charges for a challenge, or refuses. */
  pay: (player: Player, today: Today) => Fill<SClientCost_GameDef_S2C> | undefined;
}

export interface Today {
  day: number;
  fought: number;
  bought: number;
  /** Bought with tickets. */
  added: number;
}

const KEPT = 20;
const REST = 900;
const OFFERED = 5;
/** Rivals are drawn from twice as many players closest in points. */
const NEAR = 6;
/** Residents join so many stages earlier, as weaker rivals for the first players. */
const EARLIER = 10;
const ARENA_CLOSED = 190301;
/** While away, a challenge every so many hours, up to a limit. */
const VISITS = { hours: 8, most: 5 };
const DEMO = { points: 1340, battles: 3 };

/** An arena in which players take points from each other. */
export function pointsArena({ name, feature, battleType, ranks, opensAfter, isCommon, countOf, pay }: Terms) {
  const points = shared(name, () => ({ of: {} as Record<number, number> }), ({ of }, demo, world) => {
    for (const player of world.residents) {
      const { record } = hangUp(player);
      if (record > opensAfter - EARLIER) of[player.playerId] ??= 800 + 12 * record;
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
    metDt: 0,
  }));
  const today = (player: Player, { now }: World): ReturnType<typeof recordOf> =>
    resetDaily(recordOf(player), now, { fought: 0, bought: 0, added: 0 });

  const pointsOf = ({ playerId }: Player, world: World): number | undefined => points(world).of[playerId];

  /** Also adds the player to the arena. */
  function join(player: Player, world: World): number {
    return (points(world).of[player.playerId] ??= ARENA.start);
  }

  function infoOf(player: Player, world: World): Fill<SSeasonArenaInfo_SeasonArena_S2C> {
    join(player, world);
    addMissedChallenges(player, world);
    const [grade, state] = [pointsOf(player, world), today(player, world)];
    return { grade, rank: placeOf(player, world, ranks), dailyCount: countOf(state), buyCount: state.bought };
  }

  /** Returns the rivals closest to the player's points. */
  function near(player: Player, world: World): Player[] {
    const { of } = points(world);
    const grade = join(player, world);
    const all = world.players.filter((one) => of[one.playerId] !== undefined && one.playerId !== player.playerId);
    const here = all.filter(({ serverId }) => isCommon || serverId === player.serverId);
    const distance = ({ playerId }: Player): number => Math.abs(of[playerId]! - grade);
    return here.sort((a, b) => distance(a) - distance(b)).slice(0, 2 * NEAR);
  }

  function offer(player: Player, world: World): Fill<SChalInfo_SeasonArena_S2C>[] {
    const others = near(player, world);
    while (others.length > OFFERED) others.splice(randomInt(others.length), 1);
    recordOf(player).offered = others.map(({ playerId }) => playerId);
    const entries = others.map((one) => ({ baseInfo: baseInfo(one, world), grade: pointsOf(one, world) }));
    return entries.sort((a, b) => b.grade! - a.grade!);
  }

  /** Challenges from the time that the player was away. */
  function addMissedChallenges(player: Player, world: World): void {
    const state = recordOf(player);
    const visits = state.metDt ? Math.min(Math.floor((world.now - state.metDt) / HOUR / VISITS.hours), VISITS.most) : 0;
    if (!state.metDt || visits) state.metDt = world.now;
    for (let i = visits; i > 0; i--) {
      const rivals = near(player, world).filter((one) => world.isResident(one));
      if (rivals.length) challenge(rivals[randomInt(rivals.length)]!, player, world, (i - 0.5) * VISITS.hours);
    }
  }

  /** Both win or lose points, unless it's only a past battle. */
  function challenge(player: Player, rival: Player, world: World, hoursAgo = 0, isMemory = false): { grade: number; tGrade: number } {
    const before = [join(player, world), join(rival, world)] as const;
    const { successRewards, failRewards } = row(ArenaRewardsLO, feature);
    const paid = (rewards: readonly Triple[]) => () => settle(player, [], rewards).clientReward;
    const { uuid, result } = duel(world, battleType, { player, feature }, { player: rival, feature }, {
      kept: { seconds: 7 * DAY, most: 100 },
      ...(!hoursAgo && { watchers: [player], onWin: paid(successRewards), onLoss: paid(failRewards) }),
    });
    const isWon = result === Result.EBattleResultWin;
    const stake = isWon ? stakeOf(before[0], before[1]) : stakeOf(before[1], before[0]);
    const [grade, tGrade] = isWon ? [stake, -stake] : [-stake, stake];
    const sides = [player, rival].map(({ playerId: id }, i) => ({ id, before: before[i]!, after: before[i]! + [grade, tGrade][i]! }));
    if (!isMemory) for (const { id, after } of sides) points(world).of[id] = after;
    const battle = { uuid, at: world.now - Math.round(hoursAgo * HOUR), sides, result };
    for (const one of [player, rival]) if (!world.isResident(one)) recordOf(one).battles = [...recordOf(one).battles, battle].slice(-KEPT);
    return { grade, tGrade };
  }

  function battleRecords(player: Player, world: World): Fill<SBattleRecord_SeasonArena_S2C>[] {
    if (player === world.demo && !recordOf(player).battles.length) {
      const rivals = near(player, world);
      for (let hours = DEMO.battles; hours; hours--) {
        const rival = rivals[hours]!;
        if (hours % 2) challenge(player, rival, world, hours, true);
        else challenge(rival, player, world, hours, true);
      }
    }
    return recordOf(player).battles.flatMap(({ uuid, at, sides, result }) => {
      const [attack, defence] = sides.map(({ id, before, after }) => {
        const one = world.playerOf(id);
        return one && { info: baseInfo(one, world), key: JSON.stringify({ pKey: before, rKey: after }) };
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
  every(REST, (world, serverId) => {
    const all = world.residentsOf(serverId).filter((one) => pointsOf(one, world) !== undefined);
    const one = all[randomInt(all.length)];
    const rivals = one && isOpen(world) ? near(one, world) : [];
    if (one && rivals.length) challenge(one, rivals[randomInt(rivals.length)]!, world);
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
        return { ...changes, clientCost, info: infoOf(player, world), chalList: offer(player, world) };
      },
      Refresh: (_message: object, { player, world }: Session) => ({ chalList: offer(player, world) }),
      GetBattleRecord: (_message: object, { player, world }: Session) => ({ records: battleRecords(player, world) }),
    },
  };
}

