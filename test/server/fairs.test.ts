import { expect, test, vi } from "vitest";
import { isClaimable, type Row } from "@/rules/activity";
import { DAY } from "@/rules/serverZone";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { calendar } from "../../data/activity/calendar";
import { DIE, DUMPLING, FAIR_TICKET, MOONCAKE } from "../../data/activity/packs";
import "../../server";
import { visit } from "../../server/activity/activities";
import { operate } from "../../server/activity/claims";
import { runsFor } from "../../server/activity/playerRuns";
import { countDeed } from "../../server/deeds";
import { hangUp } from "../../server/modes/hangUp";
import type { Session } from "../../server/Session";
import { settle } from "../../server/settle";
import { World } from "../../server/World";

const COINS: readonly number[] = [FAIR_TICKET[1], MOONCAKE[1], DUMPLING[1], DIE[1]];
/** What somebody does on a day who plays for half an hour. */
const DEEDS: readonly [When, number][] = [
  [When.HangUpChallengeTimes, 20], [When.ReceiveHangUpRewardTimes, 2], [When.HighGashaponTimes, 3], [When.ShopBuyTimes, 2],
  [When.TouchGoldHand, 1],
];
const SEVERAL = 8;

test("who does a festival's tasks and pays nothing can try each of its draws and boards several times", () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const world = new World();
  const player = world.createPlayer(1);
  world.accounts.someone = { password: "", players: { 1: player }, recent: [1] };
  hangUp(player).sectionId = 60;
  const doer = { player, world } as Session;
  const tries = new Map<number, number>();
  for (let day = 0; day < calendar.flat().length; day++) {
    const listed = runsFor(player, world);
    const priced = listed.flatMap((run) => {
      const rows = visit(run, doer).rows as Row[];
      const [price] = rows.flatMap(({ isTry, costs = [] }) => (isTry ? costs : []));
      return price && COINS.includes(price[1]) ? [{ code: run.code, price }] : [];
    });
    for (const [when, num] of DEEDS) countDeed(doer, when, num);
    for (const run of listed) {
      const rows = visit(run, doer).rows as Row[];
      const gifts = rows.filter((row) => isClaimable(row) && row.rewards?.some(([, item]) => COINS.includes(item)));
      for (const { id, args = { code: id } } of gifts) operate(doer, run.code, JSON.stringify(args));
    }
    for (const coin of COINS) {
      const games = priced.filter(({ price }) => price[1] === coin);
      const held = player.holdings.items[coin] ?? 0;
      for (const { code, price } of games) tries.set(code, (tries.get(code) ?? 0) + held / games.length / price[2]);
      if (games.length && held) settle(player, [[3, coin, held]]);
    }
    // Faster than `skipTime`, which also lets everybody else live through the day.
    vi.setSystemTime(Date.now() + 1000 * DAY);
  }
  expect(tries.size).toBeGreaterThan(20);
  expect([...tries].filter(([, times]) => times < SEVERAL)).toEqual([]);
});
