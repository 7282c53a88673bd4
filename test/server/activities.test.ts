import { expect, test } from "vitest";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { signIn } from "@/rules/activity/signIn";
import { weekCard } from "@/rules/activity/weekCard";
import { DAY } from "@/rules/serverZone";
import { runs } from "../../data/activity/runs";
import "../../server";
import { dataAt, operate, periodOf, runsFor } from "../../server/activities";
import { ErrorCode, Refusal } from "../../server/errors";
import { hangUp } from "../../server/hangUp";
import { deliver } from "../../server/orders";
import { payments } from "../../server/payments";
import type { Player } from "../../server/Player";
import type { Session } from "../../server/Session";
import { World } from "../../server/World";

/** A game as it was saved: somebody has come far, and left an activity in the middle of a run. */
function begin(code: number, data: object): { world: World; player: Player; session: Session } {
  const world = new World();
  const player = world.createPlayer(1);
  world.accounts.someone = { password: "", players: { 1: player }, recent: [1] };
  hangUp(player).sectionId = 60;
  const { startDt } = periodOf(runs.find((run) => run.code === code)!, world);
  player.records.Activity = { [code]: { startDt, day: startDt, data } };
  return { world, player, session: { player, world } as Session };
}

test("what was taken in an older game can't be taken again", () => {
  const { world, player, session } = begin(Act.DailySignIn, { days: 2, taken: [1] });
  expect(() => operate(session, Act.DailySignIn, '{"code":1}')).toThrow(new Refusal(ErrorCode.Claimed));
  operate(session, Act.DailySignIn, '{"code":2}');
  expect(dataAt(signIn, Act.DailySignIn, player, world)).toEqual({ days: 2, targeted: [1, 2] });
});

test("an order that was left open brings its own pack", () => {
  const { world, player } = begin(Act.WishGifts, { giftL: [] });
  payments(player, world.now).orders.push({ id: "left", goodsId: 1013005, ext: '{"code":5}' });
  expect([deliver(world, "left"), payments(player, world.now).total]).toEqual([true, 128]);
});

test("a card that was paid for gives until its run ends, also when the calendar has changed", () => {
  const CARD = Act.HalloweenWeekCard;
  const { world, player } = begin(CARD, {});
  const isListed = (): boolean => runsFor(player, world).some(({ code, rule }) => code === CARD && rule === weekCard);
  expect(isListed()).toBe(true);
  world.skip(7 * DAY);
  expect(isListed()).toBe(false);
});
