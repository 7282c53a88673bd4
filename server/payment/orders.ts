import { randomUUID } from "node:crypto";
import { ItemLO, RechargeLevelLO } from "@/config/item";
import { VipUpgradeLO } from "@/config/player";
import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import {
  PushPlayerVipP_PlayerInfo_S2C, PushRechargeP_PlayerInfo_S2C, PushRechargeSuccessP_PlayerInfo_S2C,
} from "@/proxy/proto/PlayerInfoProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { multiply, parseTriples } from "@/rules/costs";
import { GOODS_KIND } from "@/rules/recharge";
import { attempt, onSuccess } from "../attempt";
import { countDeed, type Doer, onDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import type { Player } from "../Player";
import { profile, vipOf } from "../profile";
import type { Session } from "../Session";
import { settle, type Settled } from "../settle";
import { row, rows } from "../tables";
import type { World } from "../World";
import { payments, RECHARGE_GOLD } from "./payments";

export interface Goods {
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

/** A purchase. `ext` comes from the client and is unchecked. */
export interface Sale {
  readonly player: Player;
  readonly world: World;
  readonly goods: Goods;
  readonly ext: string;
}

interface SaleOptions {
  /** Refuses impossible orders. Paid goods are delivered anyway. */
  check?(this: void, sale: Sale): void;
  reward?(this: void, sale: Sale): Iterable<Triple>;
  /** Called after delivery. */
  sold?(this: void, sale: Sale): void;
}

const offers = new Map<number, SaleOptions & { goods: Goods }>();

/** Sells goods for money, or for held items if `RechargeLevelLO` has a price in them. */
export function offerForSale(goods: readonly Goods[], options: SaleOptions): void {
  for (const entry of goods) offers.set(entry.id, { ...options, goods: entry });
}

/** A list entry; `module_id` is the feature it belongs to. */
export const newGoods = (id: number, price: number, product_name: string, module_id: number): Goods => ({
  id, product_id: `local.${id}`, product_name, price, price_currency_code: "CNY", diamond: 0, give: 0, module_id, rewards: "[]",
});

/** Unpaid orders kept for a player. */
const MAX_ORDERS = 20;

/** Diamonds by price. */
const PACKS = { 6: 60, 30: 300, 68: 680, 98: 980, 128: 1280, 198: 1980, 328: 3280, 648: 6480 };
/** Recharge gold by price. Larger packs have a bonus. */
const GOLD = { 30: 31, 68: 71, 98: 104, 198: 215, 328: 360, 648: 720 };

const diamondPacks = Object.entries(PACKS).map(([price, num], index) => ({
  ...newGoods(1 + index, Number(price), `${num} ◆`, GOODS_KIND.diamonds),
  diamond: num,
  rewards: JSON.stringify([[Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, num]]),
}));
const goldPacks = Object.entries(GOLD).map(([price, num], index) => ({
  ...newGoods(101 + index, Number(price), `${num} 🎫`, GOODS_KIND.moneyOnly),
  rewards: JSON.stringify([[Entity.EEntityTypeItem, RECHARGE_GOLD, num]]),
}));

offerForSale(diamondPacks, {
  /** The first purchase of a pack counts double. */
  reward: ({ player, world, goods }) => multiply(parseTriples(goods.rewards), payments(player, world.now).bought[goods.id] ? 1 : 2),
});
offerForSale(goldPacks, {
  reward: ({ goods }) => parseTriples(goods.rewards),
});

/** Refuses what the player has bought before. */
export function refuseSecondPurchase({ player, world, goods }: Sale): void {
  if (payments(player, world.now).bought[goods.id]) refuse(ErrorCode.Limit);
}

/** All goods, with how often the player has bought each. */
export const goodsFor = (player: Player | undefined, { now }: World): object[] =>
  [...offers.values()].map(({ goods }) => ({
    ...goods, buy_num: (player && payments(player, now).bought[goods.id]) ?? 0,
  }));

const buyersByWorld = new WeakMap<World, Map<string, Player>>();

/** Returns the buyers of all unpaid orders, by order. */
function buyersIn(world: World): Map<string, Player> {
  const known = buyersByWorld.get(world);
  if (known) return known;
  const buyers = new Map<string, Player>();
  for (const player of world.players) for (const { id } of payments(player, world.now).orders) buyers.set(id, player);
  buyersByWorld.set(world, buyers);
  return buyers;
}

/** Creates an order and returns its id. */
export function createOrder(world: World, player: Player, goodsId: number, ext = ""): string {
  const { goods, check } = offers.get(goodsId) ?? refuse(ErrorCode.Missing);
  check?.({ player, world, goods, ext });
  const state = payments(player, world.now);
  const id = randomUUID();
  const orders = [...state.orders, { id, goodsId, ext }];
  state.orders = orders.slice(-MAX_ORDERS);
  const buyers = buyersIn(world);
  buyers.set(id, player);
  for (const lapsed of orders.slice(0, -MAX_ORDERS)) buyers.delete(lapsed.id);
  return id;
}

/** Delivers a paid order, once. The VIP level may rise. */
export function deliver(world: World, orderId: string): boolean {
  const player = buyersIn(world).get(orderId);
  if (!player) return false;
  attempt(() => {
    const state = payments(player, world.now);
    const { goodsId, ext = "" } = state.orders.find(({ id }) => id === orderId)!;
    const { price, module_id } = offers.get(goodsId)!.goods;
    state.orders = state.orders.filter(({ id }) => id !== orderId);
    onSuccess(() => buyersIn(world).delete(orderId));
    state.count++;
    state.total += price;
    state.ofMonth += price;
    const record = profile(player);
    const reachedRows = rows(VipUpgradeLO).all.filter(({ exp }) => exp <= state.total);
    record.vipLevel = Math.max(record.vipLevel, ...reachedRows.map(({ level }) => level));
    const { clientReward } = handOver({ player, world }, goodsId, ext);
    countDeed({ player, world }, When.RechargeTimes);
    // Recharge gold counts when it's spent.
    if (module_id !== GOODS_KIND.moneyOnly) countDeed({ player, world }, When.RechargeMoney, price);
    world.push(player, PushRechargeSuccessP_PlayerInfo_S2C, { orderId, money: price });
    world.push(player, PushRechargeP_PlayerInfo_S2C, { orderId, clientReward, playerVipInfo: vipOf(player, world) });
  });
  world.markChanged(player);
  return true;
}

/** Sells goods for a voucher, or for recharge gold. */
export function redeem(session: Session, goodsId: number, code: number, num: number, ext: string): Settled {
  const { player, world } = session;
  const { goods, check } = offers.get(goodsId) ?? refuse(ErrorCode.Missing);
  const { type, effect } = row(ItemLO, code);
  const isCard = type === ItemType.EPropTypeRecharge;
  const price = isCard ? 1 : row(RechargeLevelLO, goodsId).costs || 1;
  if (goods.module_id === GOODS_KIND.moneyOnly || num !== price) refuse(ErrorCode.BadRequest);
  if (isCard && !(JSON.parse(effect) as number[]).includes(goodsId)) refuse(ErrorCode.BadRequest);
  check?.({ player, world, goods, ext });
  const settled = handOver({ player, world }, goodsId, ext, [[Entity.EEntityTypeItem, code, num]]);
  if (isCard) return settled;
  countDeed({ player, world }, When.RechargeMoney, goods.price);
  session.push(PushPlayerVipP_PlayerInfo_S2C, { playerVipInfo: vipOf(player, world) });
  return settled;
}

onDeed(({ player, world }, kind, num) => {
  if (kind === When.RechargeMoney) payments(player, world.now).ofDay += num;
});

function handOver({ player, world }: Doer, goodsId: number, ext: string, cost: Triple[] = []): Settled {
  const { goods, reward, sold } = offers.get(goodsId)!;
  const sale = { player, world, goods, ext };
  const { bought } = payments(player, world.now);
  const settled = settle(player, cost, reward?.(sale));
  bought[goodsId] = (bought[goodsId] ?? 0) + 1;
  sold?.(sale);
  return settled;
}
