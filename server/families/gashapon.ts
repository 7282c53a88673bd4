import { GashaponEntryLO, GashaponItemsLO, GashaponTimesLO } from "@/config/gashapon";
import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import {
  EEntityType_Common_Enum as Entity, GashaponType_Common_Enum as Kind, MODULE_Common_Enum as Feature,
} from "@/proxy/proto/CommonProto";
import * as GashaponProto from "@/proxy/proto/GashaponProto";
import type { GashaponInfo_Gashapon_S2C } from "@/proxy/proto/GashaponProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { toRewards } from "@/rules/costs";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { pick } from "../chance";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { adsToday, checkAd, countAd } from "../payment/ads";
import type { Player } from "../Player";
import { randomInt } from "../random";
import { records } from "../records";
import { announcePrize } from "../resident/talk";
import { canPay, settle } from "../settle";
import { constant, row, rows } from "../tables";
import type { World } from "../World";

const TICKET: Triple = [Entity.EEntityTypeItem, 30000102, 1];
const RED = 6;
/** Heroes that a new player always gets, by number of the draw. */
export const FIRST_HEROES: Record<number, number> = { 2: 41000201, 5: 41000501, 8: 41000601, 13: 41000301, 18: 41000901 };

/** What drawing counts as for tasks. */
const DEEDS: Readonly<Record<Kind, When>> = {
  [Kind.Lower]: When.LowerGashaponTimes,
  [Kind.High]: When.HighGashaponTimes,
  [Kind.Race]: When.RaceGashaponTimes,
  [Kind.Friend]: When.FriendGashaponTimes,
};

const recordOf = records("Gashapon", () => ({ times: {} as Record<number, number>, targeted: [] as number[], ads: 0, adDt: 0, freeDt: 0 }));

/** When the next fine recruit is free; not on the first day, which has enough tickets. */
const freeFrom = (player: Player): number => recordOf(player).freeDt || startOfServerDay(player.createDt) + DAY;

function infoOf(player: Player, world: World, type: Kind): Fill<GashaponInfo_Gashapon_S2C> {
  const state = recordOf(player);
  const freeDt = type === Kind.High ? freeFrom(player) : 0;
  return { type, times: state.times[type] ?? 0, adInfo: { times: adsToday(state, world.now), lDt: state.adDt }, freeDt };
}

function draw(pool: number): Triple {
  const entries = rows(GashaponItemsLO).all.filter((entry) => entry.pool === pool);
  const { type, code, num } = pick(entries, ({ weight }) => weight);
  return [type, code, num];
}

export default family("Gashapon", Feature.HeroGaCha, GashaponProto, {
  GetUserGashaponInfo: ({ type = 0 }, { player, world }) => ({ info: infoOf(player, world, type) }),

  GetUserGashaponInfos: (_message, { player, world }) => ({
    infos: [Kind.Lower, Kind.High, Kind.Race, Kind.Friend].map((type) => infoOf(player, world, type)),
  }),

  /** Costs tickets, or money if there aren't enough. */
  MakeGashapon({ code, isFree = false }, { player, world }) {
    const { type, times, itemCosts, moneyCosts, oridinaryPoolCode, tenPoolCode } = row(GashaponEntryLO, code);
    const hasTickets = canPay(player, itemCosts.triples);
    const cost = hasTickets || !moneyCosts.triples.length ? itemCosts : moneyCosts;
    if (isFree && (type !== Number(Kind.High) || times > 1 || world.now < freeFrom(player))) refuse(ErrorCode.BadRequest);
    const results = Array.from({ length: times }, () => draw(oridinaryPoolCode));
    const state = recordOf(player);
    const timesBefore = state.times[type] ?? 0;
    const firstHeroes = results.map((_, index) => (type === Kind.High ? FIRST_HEROES[timesBefore + index + 1] : undefined));
    const otherIndexes = firstHeroes.flatMap((hero, index) => (hero ? [] : [index]));
    // One of several draws is from a better pool.
    if (times > 1) results[otherIndexes[randomInt(otherIndexes.length)]!] = draw(tenPoolCode);
    for (const [index, hero] of firstHeroes.entries()) if (hero) results[index] = [Entity.EEntityTypeHero, hero, 1];
    const settled = settle(player, isFree ? [] : cost.triples, results);
    state.times[type] = timesBefore + times;
    if (isFree) state.freeDt = startOfServerDay(world.now) + constant("HighGashaponFreeDays") * DAY;
    countDeed({ player, world }, DEEDS[type as Kind], times);
    const finest = results.find(([kind, hero]) => (kind as Entity) === Entity.EEntityTypeHero && row(HeroLO, hero).color === RED);
    if (finest) announcePrize(world, player, Entity.EEntityTypeHero, finest[1]);
    return { ...settled, info: infoOf(player, world, type), results: toRewards(results) };
  },

  GetTimesRewards({ code = 0 }, { player, world }) {
    const { type, times, rewards } = row(GashaponTimesLO, code);
    const { times: timesByType, targeted } = recordOf(player);
    if (targeted.includes(code) || (timesByType[type] ?? 0) < times) refuse(ErrorCode.BadRequest);
    const settled = settle(player, [], rewards);
    targeted.push(code);
    return { ...settled, info: infoOf(player, world, type) };
  },

  WatchAd(_message, { player, world }) {
    const state = recordOf(player);
    checkAd(state, world.now, constant("HighGashaponWatchAdTimes"), constant("HighGashaponWatchAdInterval"));
    const { clientReward } = settle(player, [], [TICKET]);
    countAd(state, world.now);
    return { clientReward, info: infoOf(player, world, Kind.High) };
  },
});
