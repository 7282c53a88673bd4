import { randomUUID } from "node:crypto";
import { ItemLO, RechargeLevelLO } from "@/config/item";
import { VipUpgradeLO } from "@/config/player";
import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import { PushRechargeP_PlayerInfo_S2C, PushRechargeSuccessP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { times, triples } from "@/rules/costs";
import { IDLE_OFFER } from "@/rules/idleAds";
import { ErrorCode, refuse } from "./errors";
import { payments, RECHARGE_GOLD } from "./payments";
import type { Player } from "./Player";
import { profile, vipOf } from "./profile";
import type { Session } from "./Session";
import { settle, type Settled } from "./settle";
import { row, rows } from "./tables";
import type { World } from "./World";

interface Goods {
  id: number;
  product_id: string;
  product_name: string;
  price: number;
  price_currency_code: string;
  diamond: number;
  give: number;
  module_id: number;
  rewards: string;
}

/** Unpaid ones of a player; older ones lapse. */
const MAX_ORDERS = 20;
/** Of the goods that are packs of the main currency. */
const MONEY_PACK = 1010;
/** Diamonds by price. */
const PACKS = { 6: 60, 30: 300, 68: 680, 98: 980, 128: 1280, 198: 1980, 328: 3280, 648: 6480 };

/** Recharge gold by price: those who buy much at once get some on top. */
const GOLD = { 30: 31, 68: 71, 98: 104, 198: 215, 328: 360, 648: 720 };
/** Of the goods that only money buys. */
const GOLD_PACK = 1012;

const packs = (prices: Record<number, number>, from: number, module_id: number, sign: string, type: Entity, code: number): Goods[] =>
  Object.entries(prices).map(([price, num], i) => ({
    id: from + i,
    product_id: `local.${module_id}.${price}`,
    product_name: `${num} ${sign}`,
    price: Number(price),
    price_currency_code: "CNY",
    diamond: module_id === MONEY_PACK ? num : 0,
    give: 0,
    module_id,
    rewards: JSON.stringify([[type, code, num]]),
  }));

const idleOffer: Goods = {
  id: IDLE_OFFER.goods,
  product_id: `local.idle.${IDLE_OFFER.price}`,
  product_name: "永久加钟",
  price: IDLE_OFFER.price,
  price_currency_code: "CNY",
  diamond: 0,
  give: 0,
  module_id: Module.HangUpOffline,
  rewards: "[]",
};

/** What is sold for money. */
const goods = [
  idleOffer,
  ...packs(PACKS, 1, MONEY_PACK, "◆", Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond),
  ...packs(GOLD, 101, GOLD_PACK, "金券", Entity.EEntityTypeItem, RECHARGE_GOLD),
];

/** With how often the player has bought each. */
export const goodsFor = (player: Player | undefined, { now }: World): object[] =>
  goods.map((item) => ({ ...item, price_name: `¥${item.price}`, buy_num: (player && payments(player, now).bought[item.id]) ?? 0 }));

/** It can be had once. */
const isSoldOut = ({ bought }: ReturnType<typeof payments>, goodsId: number): boolean => goodsId === IDLE_OFFER.goods && !!bought[goodsId];

/** Notes what a player is about to pay; answers with the order's id. */
export function order(world: World, player: Player, goodsId: number): string | undefined {
  const paid = payments(player, world.now);
  if (!goods.some(({ id }) => id === goodsId) || isSoldOut(paid, goodsId)) return undefined;
  const id = randomUUID();
  paid.orders = [...paid.orders, { id, goodsId }].slice(-MAX_ORDERS);
  return id;
}

/** An order is paid, once: its goods reach the player, and so may a VIP level. */
export function deliver(world: World, orderId: string): boolean {
  const isOrder = ({ id }: { id: string }): boolean => id === orderId;
  const player = world.players.find((one) => payments(one, world.now).orders.some(isOrder));
  if (!player) return false;
  const paid = payments(player, world.now);
  const { goodsId } = paid.orders.find(isOrder)!;
  const item = goods.find(({ id }) => id === goodsId)!;
  paid.orders = paid.orders.filter((one) => !isOrder(one));
  const { clientReward } = hand(player, world, item);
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

/** Sells goods for an item that stands for them, or for recharge gold. */
export function redeem({ player, world }: Session, goodsId: number, code: number, num: number): Settled {
  const item = goods.find(({ id, module_id }) => id === goodsId && module_id !== GOLD_PACK) ?? refuse(ErrorCode.Missing);
  if (isSoldOut(payments(player, world.now), goodsId)) refuse(ErrorCode.BadRequest);
  const { type, effect } = row(ItemLO, code);
  const isCard = type === ItemType.EPropTypeRecharge;
  const price = isCard ? 1 : rows(RechargeLevelLO).get(goodsId)?.costs || 1;
  if (num !== price || (isCard && !(JSON.parse(effect) as number[]).includes(goodsId))) refuse(ErrorCode.BadRequest);
  return hand(player, world, item, [[Entity.EEntityTypeItem, code, num]]);
}

/** The first diamonds of a kind are doubled. */
function hand(player: Player, { now }: World, { id, module_id, rewards }: Goods, cost: Triple[] = []): Settled {
  const { bought } = payments(player, now);
  const count = module_id === MONEY_PACK && !bought[id] ? 2 : 1;
  const settled = settle(player, cost, times(triples(rewards), count));
  bought[id] = (bought[id] ?? 0) + 1;
  return settled;
}
