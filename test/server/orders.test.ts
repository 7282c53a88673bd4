import { expect, test } from "vitest";
import { RechargeLevelLO } from "@/config/item";
import { GOODS_KIND } from "@/rules/recharge";
import "../../server";
import { ErrorCode, Refusal, refuse } from "../../server/errors";
import { createOrder, deliver, type Goods, goodsFor, newGoods, offerForSale, redeem } from "../../server/payment/orders";
import { RECHARGE_GOLD } from "../../server/payment/payments";
import type { Player } from "../../server/Player";
import type { Session } from "../../server/Session";
import { settle } from "../../server/settle";
import { rows } from "../../server/tables";
import { World } from "../../server/World";

/** `NONE`: the feature of goods that only tests sell. */
const [NONE, BONE] = [0, 30000001];
const PRICED = -1;
(rows(RechargeLevelLO) as Map<unknown, Partial<RechargeLevelLO>>).set(PRICED, { costs: 6 });

/** A world in which somebody plays who has recharge gold. */
function begin(): { world: World; player: Player } {
  const world = new World();
  const player = world.createPlayer(1);
  world.accounts.someone = { password: "", players: { 1: player }, recent: [1] };
  settle(player, [], [[3, RECHARGE_GOLD, 100]]);
  return { world, player };
}

// Whoever holds recharge gold is offered no other way to pay.
test("all that is sold has a price in recharge gold, but for that itself", () => {
  const goods = (goodsFor(undefined, new World()) as Goods[]).filter(({ module_id }) => ![NONE, GOODS_KIND.moneyOnly].includes(module_id));
  expect(goods.filter(({ id }) => !rows(RechargeLevelLO).has(id))).toEqual([]);
});

test("whoever sells says what comes and how often, and what has been paid for comes all the same", () => {
  const sold: string[] = [];
  offerForSale([newGoods(PRICED, 6, "骨头", NONE)], {
    check: () => void (sold.length && refuse(ErrorCode.Limit)),
    reward: ({ ext }) => [[3, BONE, Number(ext)]],
    sold: ({ ext }) => void sold.push(ext),
  });
  const { world, player } = begin();
  const [first, second] = [createOrder(world, player, PRICED, "3"), createOrder(world, player, PRICED, "4")];
  expect([deliver(world, first), deliver(world, second), sold]).toEqual([true, true, ["3", "4"]]);
  expect(player.holdings.items[BONE]).toBe(7);
  const limit = new Refusal(ErrorCode.Limit);
  expect(() => createOrder(world, player, PRICED, "5")).toThrow(limit);
  expect(() => redeem({ player, world } as Session, PRICED, RECHARGE_GOLD, 6, "5")).toThrow(limit);
  expect(player.holdings.items).toMatchObject({ [BONE]: 7, [RECHARGE_GOLD]: 100 });
});

test("recharge gold buys nothing that has no price in it", () => {
  const unpriced = -2;
  offerForSale([newGoods(unpriced, 648, "宝藏", NONE)], {});
  const { world, player } = begin();
  expect(() => redeem({ player, world } as Session, unpriced, RECHARGE_GOLD, 1, "")).toThrow(new Refusal(ErrorCode.Missing));
});

test("a card for the smallest pack buys that one alone, once", () => {
  const [CARD, SMALLEST] = [30000402, 1];
  const { world, player } = begin();
  settle(player, [], [[3, CARD, 1]]);
  const buy = (goodsId: number, num = 1): unknown => redeem({ player, world } as Session, goodsId, CARD, num, "");
  expect(() => buy(SMALLEST + 1)).toThrow(new Refusal(ErrorCode.BadRequest));
  expect(player.holdings.items[CARD]).toBe(1);
  buy(SMALLEST);
  expect(player.holdings.money[1]).toBe(120);
  expect(() => buy(SMALLEST)).toThrow(Refusal);
});
