import { RefreshShopLO, ShopLO, ShopWorkLO } from "@/config/shop";
import type { Triple } from "@/config/table";
import { startOfServerDay, startOfServerWeek } from "@/rules/serverZone";
import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as ShopProto from "@/proxy/proto/ShopProto";
import { ShopWorkType_Shop_Enum as Work, type SShopInfo_Shop_S2C } from "@/proxy/proto/ShopProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { multiply } from "@/rules/costs";
import { isGoodsOpen } from "@/rules/unlocks";
import { pick } from "../chance";
import { countDeed, type Doer } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { standing } from "../features";
import { adsToday, checkAd, countAd } from "../payment/ads";
import { pricesOf } from "../payment/prices";
import type { Player } from "../Player";
import { records } from "../records";
import { settle } from "../settle";
import { constant, row, rows } from "../tables";
import type { World } from "../World";

interface Shop {
  /** Goods with their position, and how many were bought. */
  goods: { id: number; grid: number; num: number }[];
  /** Time of the last refresh. */
  since: number;
  /** The day of the daily counts. */
  day: number;
  /** Refreshes paid for today. */
  paid: number;
  ads: number;
  adDt: number;
  /** Free refreshes, and the time from which the next one grows. */
  free: number;
  freeDt: number;
  autoSwitch: boolean;
  autoBuyIds: number[];
  autoBuyDt: number;
}

const recordOf = records("Shop", () => ({} as Record<number, Shop>));
const newShop = (): Shop => ({
  goods: [], since: 0, day: 0, paid: 0, ads: 0, adDt: 0, free: 0, freeDt: 0, autoSwitch: false, autoBuyIds: [], autoBuyDt: 0,
});

/** The period of a limit that holds for a week. */
const WEEKLY = 2;

/** How many can be bought in a period; the numbers are missing if there is no limit. */
function limitOf({ limit }: ShopLO): { period?: number; max?: number } {
  const [period, max] = limit ?? [];
  return { period, max };
}

/** Returns a player's shop with all refreshes that are due. */
function shopOf(player: Player, { now }: World, type: number): Shop {
  const config = row(ShopWorkLO, type);
  const shops = recordOf(player);
  shops[type] ??= { ...newShop(), free: config.initFreeRefreshTimes, freeDt: now };
  const shop = shops[type];
  const today = startOfServerDay(now);
  if (shop.day !== today) startDay(shop, today);
  if ((config.workType as Work) !== Work.FreeAndBuyRefresh) {
    const goodsRows = rows(ShopLO).all.filter((goods) => goods.type === type);
    shop.goods = goodsRows.map(({ id }, index) => shop.goods.find((goods) => goods.id === id) ?? { id, grid: index + 1, num: 0 });
    return shop;
  }
  const period = config.autoRefreshTimesCD;
  if (now >= shop.since + period) drawGoods(shop, type, now - ((now - today) % period));
  while (shop.free < config.maxFreeRefreshTimes && now >= shop.freeDt + config.reFreeRefreshTimesCD) {
    shop.free++;
    shop.freeDt += config.reFreeRefreshTimesCD;
  }
  return shop;
}

function startDay(shop: Shop, today: number): void {
  const isNewWeek = shop.day < startOfServerWeek(today);
  for (const goods of shop.goods) {
    const { period } = limitOf(row(ShopLO, goods.id));
    if (isNewWeek || period !== WEEKLY) goods.num = 0;
  }
  shop.day = today;
  shop.paid = 0;
}

/** Draws new goods; automatic purchases are due again. */
function drawGoods(shop: Shop, type: number, since: number): void {
  const choices = rows(RefreshShopLO).all.filter(({ shopType }) => shopType === type);
  const grids = new Set(choices.map(({ grid }) => grid));
  shop.goods = Array.from(grids, (grid) => {
    const { id } = pick(choices.filter((choice) => choice.grid === grid), ({ weight }) => weight);
    return { id, grid, num: 0 };
  });
  shop.since = since;
  shop.autoBuyDt = 0;
}

function infoOf(player: Player, world: World, type: number): { type: number; shopInfo: Fill<SShopInfo_Shop_S2C> } {
  const shop = shopOf(player, world, type);
  const { goods, free, freeDt, paid, adDt, since, autoSwitch, autoBuyIds, autoBuyDt } = shop;
  const { autoRefreshTimesCD: period, maxFreeRefreshTimes, reFreeRefreshTimesCD } = row(ShopWorkLO, type);
  const nextFreeDt = free < maxFreeRefreshTimes ? freeDt + reFreeRefreshTimesCD : Infinity;
  return {
    type,
    shopInfo: {
      buyRecords: goods, count: free, buyCount: paid, adRefreshTimes: adsToday(shop, world.now), adRefreshDt: adDt,
      refreshDt: period && Math.min(since + period, nextFreeDt),
      autoBuyInfo: { autoSwitch, autoBuyIds, autoBuyDt },
    },
  };
}

interface Order {
  id?: number;
  grid?: number;
  num?: number;
}

/** Buys all, or nothing if one order is refused. */
function buy({ player, world }: Doer, shop: Shop, orders: Iterable<Order>): ReturnType<typeof settle> {
  const progress = standing(player, world);
  const newNums = new Map<Shop["goods"][number], number>();
  const cost: Triple[] = [];
  const reward: Triple[] = [];
  let total = 0;
  for (const { id, grid = 0, num = 0 } of orders) {
    const goods = shop.goods.find((entry) => entry.id === id && (!grid || entry.grid === grid)) ?? refuse(ErrorCode.BadRequest);
    const config = row(ShopLO, goods.id);
    if (num <= 0 || !isGoodsOpen(config, (need) => progress[need])) refuse(ErrorCode.BadRequest);
    const newNum = (newNums.get(goods) ?? goods.num) + num;
    const { max } = limitOf(config);
    if (max && newNum > max) refuse(ErrorCode.Limit);
    newNums.set(goods, newNum);
    cost.push(...multiply(config.costs.triples, num));
    reward.push(...multiply(config.reward.triples, num));
    total += num;
  }
  const settled = settle(player, cost, reward);
  for (const [goods, num] of newNums) goods.num = num;
  countDeed({ player, world }, When.ShopBuyTimes, total);
  return settled;
}

export default family("Shop", Feature.Shop, ShopProto, {
  GetShopInfo: ({ type = 0 }, { player, world }) => infoOf(player, world, type),

  BuyGoods(order, { player, world }) {
    const { type } = row(ShopLO, order.id);
    return { ...buy({ player, world }, shopOf(player, world, type), [order]), ...infoOf(player, world, type) };
  },

  /** Refused if the player can't pay for everything, so the client sends only what they can afford. */
  BuyGoodsBatch({ type = 0, infos }, { player, world }) {
    const shop = shopOf(player, world, type);
    const settled = buy({ player, world }, shop, infos ?? []);
    shop.autoBuyDt = world.now;
    return { ...settled, ...infoOf(player, world, type) };
  },

  RefreshGoods({ type = 0 }, { player, world }) {
    const shop = shopOf(player, world, type);
    const { workType, maxFreeRefreshTimes, moduleType } = row(ShopWorkLO, type);
    if ((workType as Work) !== Work.FreeAndBuyRefresh) refuse(ErrorCode.BadRequest);
    const settled = settle(player, shop.free ? [] : pricesOf(moduleType, shop.paid));
    if (shop.free) {
      if (shop.free === maxFreeRefreshTimes) shop.freeDt = world.now;
      shop.free--;
    } else shop.paid++;
    drawGoods(shop, type, world.now);
    return { ...settled, ...infoOf(player, world, type) };
  },

  RefreshGoodsByAD({ type = 0 }, { player, world }) {
    const shop = shopOf(player, world, type);
    checkAd(shop, world.now, row(ShopWorkLO, type).maxADRefreshTimes, constant("ADRefreshShopCD"));
    countAd(shop, world.now);
    drawGoods(shop, type, world.now);
    return infoOf(player, world, type);
  },

  SetAutoBuyGoods({ type = 0, ids }, { player, world }) {
    shopOf(player, world, type).autoBuyIds = [...(ids ?? [])].filter((id) => row(ShopLO, id).type === type);
    return infoOf(player, world, type);
  },

  /** Automatic purchases begin with the next goods, not with those that are there now. */
  SetAutoSwitch({ type = 0, autoSwitch = false }, { player, world }) {
    const shop = shopOf(player, world, type);
    shop.autoSwitch = autoSwitch;
    if (autoSwitch) shop.autoBuyDt = world.now;
    return infoOf(player, world, type);
  },
});
