import { afterEach, beforeEach, expect, test } from "vitest";
import { FishLO } from "@/config/fishing";
import type { Triple } from "@/config/table";
import type { IServerData } from "@/core/agent/ServerData";
import { EFishingResult_Fishing_Enum as Result } from "@/proxy/proto/FishingProto";
import type { AnyRule, ConfigOf, Row } from "@/rules/activity";
import { auction } from "@/rules/activity/auction";
import { blindBox } from "@/rules/activity/blindBox";
import { cakes } from "@/rules/activity/cakes";
import { cans, floorOf, isChoiceFound } from "@/rules/activity/cans";
import { cardFlip, keyOf, turnedCards } from "@/rules/activity/cardFlip";
import { dice } from "@/rules/activity/dice";
import { eggs, UNLIMITED as NO_LIMIT } from "@/rules/activity/eggs";
import { exploring, isExplored, type MapCell } from "@/rules/activity/exploring";
import { darkCells, flowers } from "@/rules/activity/flowers";
import { luckyWheel } from "@/rules/activity/luckyWheel";
import { COVERED, HOLES, isEmpty, moles, specialOf } from "@/rules/activity/moles";
import { mooncakes } from "@/rules/activity/mooncakes";
import { recruit } from "@/rules/activity/recruit";
import { sailing } from "@/rules/activity/sailing";
import { FULL, landOf, snowman } from "@/rules/activity/snowman";
import { tableDraw } from "@/rules/activity/tableDraw";
import { floorsOf, isComplete, towerDraw } from "@/rules/activity/towerDraw";
import { treasureHunt } from "@/rules/activity/treasureHunt";
import { Operation, Payment, wishes } from "@/rules/activity/wishes";
import { FisherAttr } from "@/rules/fishing";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import * as packs from "../../data/activity/packs";
import { COIN } from "../../data/activity/prizes";
import { runs } from "../../data/activity/runs";
import "../../server";
import { visit } from "../../server/activity/activities";
import { operate } from "../../server/activity/claims";
import type { PlayerActivity } from "../../server/activity/operations";
import { casts } from "../../server/fishing/casts";
import { fishingRecord as fisher } from "../../server/fishing/fisher";
import { hangUp } from "../../server/modes/hangUp";
import { changeHoldings } from "../../server/Player";
import type { Session } from "../../server/Session";
import { settle } from "../../server/settle";
import { rows } from "../../server/tables";
import { World } from "../../server/World";

/** What a player asks next, and how many tries that is; nothing once there is no more to try. */
type Next = readonly [args: object, tries: number] | undefined;

const draws = new Map<AnyRule, (own: PlayerActivity<AnyRule>) => Next>();
const draw = <R extends AnyRule>(rule: R, next: (own: PlayerActivity<R>) => Next): void =>
  void draws.set(rule, next as (own: PlayerActivity<AnyRule>) => Next);

const TEN = 10;
for (const rule of [tableDraw, treasureHunt, sailing]) draw(rule, () => [{ num: TEN }, TEN]);
draw(luckyWheel, () => [{ id: 2 }, TEN]);
draw(recruit, () => [{ times: TEN }, TEN]);
draw(mooncakes, ({ config: { boxes: [box] } }) => [{ eat: box!.item, num: TEN }, TEN]);
draw(cakes, () => [{ id: 1, num: TEN }, TEN]);
draw(dice, ({ rows: [lap] }) => (lap!.status === Status.AVAILABLE ? [{ id: 1 }, 0] : [{ times: TEN }, TEN]));
draw(wishes, ({ config: { wishes: [wish] } }) => [{ oper: Operation.Wish, refreshId: wish!.code, costType: Payment.Voucher }, 1]);
draw(auction, ({ data: { curRound = 0, curRoundMoney = 0, isFinish } }) =>
  curRound ? [{ type: isFinish || curRoundMoney > 4 ? 3 : 2 }, 0] : [{ type: 1 }, 1]);
draw(blindBox, ({ data: { wishRewardId, wishItemCnt } }) => {
  const index = wishItemCnt.findIndex(({ wishcnt }) => wishcnt) + 1;
  return wishRewardId ? [{ id: 2 }, TEN] : index ? [{ id: 3, index }, 0] : undefined;
});
draw(cans, ({ config, data }) => {
  const { poollayerK: floor, chosen, places } = data;
  if (!chosen[floor - 1]) return [{ id: 2, floor, place: 1 }, 0];
  const place = floorOf(config, data).cans.findIndex((_, i) => !places.includes(i + 1)) + 1;
  return isChoiceFound(config, data) ? [{ id: 3 }, 0] : [{ id: 1, place }, 1];
});
draw(cardFlip, ({ config, data }) => {
  const turned = turnedCards(config, data, 0);
  const isOver = turned.some(({ card }) => card?.isTop);
  return isOver ? [{ actionType: 1, id: 1 }, 0] : [{ actionType: 3, id: 1, num: keyOf(0, turned.length + 1) }, 1];
});
draw(eggs, ({ data: { eggList } }) => {
  const whole = eggList.flatMap(([, isSmashed], i) => (isSmashed ? [] : [i + 1]));
  return whole.length ? [{ id: 2, times: whole }, whole.length] : [{ id: 3 }, 0];
});
draw(exploring, ({ data, tables }) => {
  const next = data.nextLayer as MapCell[];
  return isExplored(data, tables) ? undefined : [{ id: 0, num: (next[data.grid - 1] ?? next[0]!)[0] }, 1];
});
draw(flowers, ({ config, data }) => {
  const dark = darkCells(config, data.arr).length;
  return dark ? [{ id: 1, times: TEN }, Math.min(dark, TEN)] : [{ id: 2 }, 0];
});
draw(moles, ({ config, data }) => {
  const holes = specialOf(config, data) ? COVERED : Array.from({ length: HOLES }, (_, i) => i + 1).filter((hole) => !isEmpty(data, hole));
  return [{ pos: holes[0] }, 1];
});
draw(snowman, ({ data }) => (landOf(data, 1).snow < FULL ? [{ id: 1, land: 1 }, 1] : [{ id: 2, land: 1 }, 0]));
draw(towerDraw, ({ config, data }) => {
  const left = floorsOf(config, data).flatMap(({ cells }) => cells).length - (data.receiveList?.length ?? 0);
  return isComplete(config, data) ? [{ id: 1 }, 0] : [{ id: 2, times: TEN }, Math.min(left, TEN)];
});

const things = [COIN, ...Object.values(packs).filter(Array.isArray)] as (readonly [type: number, code: number, worth: number])[];
const PLENTY = 1_000_000;

const all = [...runs];
type Run = (typeof all)[number];
let world: World;
beforeEach(() => {
  world = new World();
  world.open([{ s_id: 1 } as IServerData]);
});
afterEach(() => void runs.splice(0, Infinity, ...all));

function join(): Session {
  const player = world.createPlayer(1);
  world.accounts[player.playerId] = { password: "", players: { 1: player }, recent: [1], isDeveloper: true };
  hangUp(player).sectionId = 60;
  settle(player, [], things.map(([type, id]) => [type, id, PLENTY]));
  return { player, world } as Session;
}

const listed = (brought: object = {}): Triple[] =>
  (Object.values(brought).flat() as { type: number; code: number; num: number }[]).map(({ type, code, num }) => [type, code, num]);
const worthOf = (all: readonly Triple[]): number =>
  all.reduce((sum, [type, code, num]) => sum + num * things.find((one) => one[0] === type && one[1] === code)![2], 0);

interface Played {
  costs: Triple[];
  rewards: Triple[];
}

/** So many tries of a new player, each of which has to take the price that its row tells. */
function play(run: Run, tries: number): Played {
  // Alone, as each deed is counted by every run, which takes long.
  runs.splice(0, Infinity, run);
  const doer = join();
  const played: Played = { costs: [], rewards: [] };
  for (let [done, asked] = [0, 0]; done < tries; asked++) {
    if (asked > 10 * tries) throw new Error("it doesn't go on");
    const own = visit(run, doer);
    const [args, num = 0] = draws.get(run.rule)!(own) ?? [];
    if (!args) break;
    const [[type, code, price]] = (own.rows as Row[]).find(({ isTry, remaining }) => isTry ?? remaining === Infinity)!.costs as [Triple];
    const { clientCost, clientReward } = operate(doer, run.code, JSON.stringify(args));
    if (num) expect(listed(clientCost)).toEqual([[type, code, num * price]]);
    played.costs.push(...listed(clientCost));
    played.rewards.push(...listed(clientReward));
    done += num;
  }
  return played;
}

test("whatever takes a price for a try is tried out here", () => {
  const doer = join();
  const isPriced = (run: Run): boolean => (visit(run, doer).rows as Row[]).some(({ isTry }) => isTry);
  expect(all.filter((run) => !draws.has(run.rule) && isPriced(run)).map(({ code }) => code)).toEqual([]);
});

/** A week's tries of so many players. */
const [TRIES, PLAYERS] = [100, 50];
/** Heroes and offers have no fixed worth, and cakes are given away. */
const PRICELESS: readonly AnyRule[] = [recruit, wishes, cakes];

test.each(all.filter(({ rule }) => draws.has(rule)).map((run) => [run.code, run.rule.name, run] as const))(
  "%d, %s: ten tries cost as much as ten, and win that on average", (_code, _name, run) => {
    const played = Array.from({ length: PLAYERS }, () => play(run, TRIES));
    if (PRICELESS.includes(run.rule)) return;
    const won = worthOf(played.flatMap(({ rewards }) => rewards)) / worthOf(played.flatMap(({ costs }) => costs));
    expect(won).toBeGreaterThan(0.85);
    expect(won).toBeLessThan(1.15);
  },
);

test("the better a fisher's gear, the fewer fish get away, and the rarer they are", () => {
  const { player } = join();
  const fish = (value: number): { lost: number; rare: number } => {
    const current = [FisherAttr.Line, FisherAttr.Hook, FisherAttr.Luck].map((type) => ({ type, value }));
    const catches = Array.from({ length: 500 }, () => {
      Object.assign(fisher(player), { level: 5, exp: 0, power: 1, castDt: 0, gear: { 1: { level: 1, current, fresh: [] } } });
      changeHoldings(player, { fish: [] });
      return casts.Fishing!({}, { player, world, push() {} } as unknown as Session)!;
    });
    const colors = catches.map(({ fishingInfo }) => rows(FishLO).get(fishingInfo!.fish!.code!)!.color);
    return { lost: catches.filter(({ result }) => result !== Result.Success).length, rare: colors.filter((color) => color > 2).length };
  };
  const [plain, best] = [fish(0), fish(9000)];
  expect([best.lost < plain.lost, best.rare > plain.rare]).toEqual([true, true]);
});

type Stock = readonly [prize: Triple | undefined, stock: number];
const stocked = <R extends AnyRule>(rule: R, stocks: (config: ConfigOf<R>) => Stock[]) => [rule.name, rule, stocks] as const;

test.each([
  stocked(luckyWheel, ({ t_jackpot }) => t_jackpot.flatMap(({ reward: [prize], limit }) => (limit ? [[prize, limit]] : []))),
  stocked(blindBox, ({ t_wish }) => t_wish.map(({ wishrewards: [prize], wishcnt }) => [prize, wishcnt])),
  stocked(eggs, ({ t_const }) => t_const.rareitem.filter(([, stock]) => stock < NO_LIMIT).map(([item, stock]) => [[3, item, 1], stock])),
])("%s: of a limited prize one wins as many as there are", (_name, rule, stocks) => {
  const run = all.find((one) => one.rule === rule)!;
  const won = play(run, 20_000).rewards.map(String);
  const limited = stocks(run.config as never);
  expect(limited.map(([prize]) => [prize, won.filter((one) => one === String(prize)).length])).toEqual(limited);
});
