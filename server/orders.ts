import { randomUUID } from "node:crypto";
import { VipUpgradeLO } from "@/config/player";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { PushRechargeP_PlayerInfo_S2C, PushRechargeSuccessP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { profile, vipOf } from "./families/playerInfo";
import { payments } from "./payments";
import type { Player } from "./Player";
import { settle } from "./settle";
import { rows } from "./tables";
import type { World } from "./World";

/** Of the goods that are packs of the main currency. */
const MONEY_PACK = 1010;
/** Diamonds by price. */
const PACKS = { 6: 60, 30: 300, 68: 680, 98: 980, 128: 1280, 198: 1980, 328: 3280, 648: 6480 };

/** What is sold for money. */
const goods = Object.entries(PACKS).map(([price, diamond], i) => ({
  id: i + 1,
  product_id: `local.${price}`,
  product_name: `${diamond} ◆`,
  price: Number(price),
  price_currency_code: "CNY",
  diamond,
  give: 0,
  module_id: MONEY_PACK,
  rewards: JSON.stringify([[Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, diamond]]),
}));

/** With how often the player has bought each. */
export const goodsFor = (player: Player | undefined, { now }: World): object[] =>
  goods.map((item) => ({ ...item, buy_num: (player && payments(player, now).bought[item.id]) ?? 0 }));

interface Order {
  player: Player;
  item: (typeof goods)[number];
}

const ordersOf = new WeakMap<World, Map<string, Order>>();

/** Notes what a player is about to pay; answers with the order's id. */
export function order(world: World, player: Player, goodsId: number): string | undefined {
  const item = goods.find(({ id }) => id === goodsId);
  if (!item) return undefined;
  const id = randomUUID();
  ordersOf.set(world, (ordersOf.get(world) ?? new Map<string, Order>()).set(id, { player, item }));
  return id;
}

/** An order is paid, once: its goods reach the player, doubled for the first of their kind, and so may a VIP level. */
export function deliver(world: World, orderId: string): boolean {
  const found = ordersOf.get(world)?.get(orderId);
  if (!found) return false;
  ordersOf.get(world)!.delete(orderId);
  const { player, item } = found;
  const paid = payments(player, world.now);
  const diamonds = paid.bought[item.id] ? item.diamond : item.diamond * 2;
  const { clientReward } = settle(player, [], [[Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, diamonds]]);
  paid.bought[item.id] = (paid.bought[item.id] ?? 0) + 1;
  paid.count++;
  for (const sum of ["total", "ofDay", "ofMonth"] as const) paid[sum] += item.price;
  const own = profile(player);
  const reached = [...rows(VipUpgradeLO).values()].filter(({ exp }) => exp <= paid.total);
  own.vipLevel = Math.max(own.vipLevel, ...reached.map(({ level }) => level));
  world.tell(player, PushRechargeSuccessP_PlayerInfo_S2C, { orderId, money: item.price });
  world.tell(player, PushRechargeP_PlayerInfo_S2C, { orderId, clientReward, playerVipInfo: vipOf(player, world) });
  world.save();
  return true;
}
