import { priceFromYuan, ZONE_CONFIG, type ZoneType } from "@/core/utils/ZoneConfig";

/** Usual prices in yuan, each of which has its own price abroad. */
const PRICES = [0, 1, 3, 6, 12, 30, 68, 98, 128, 198, 328, 648];

/** Converts yuan to the money in which a region's players pay. */
export interface Money {
  price(this: void, yuan: number): number;
  /**
   * Converts a sum of payments, or the target of one. Unlike `price` it keeps their order: a target is reached exactly if it's reached in
   * yuan. For usual prices both return the same.
   */
  sum(this: void, yuan: number): number;
}

/** All players of a region pay in the same money, whatever their language. */
export function moneyOf(zone: ZoneType): Money {
  const price: Money["price"] = (yuan) => priceFromYuan(yuan, zone, ZONE_CONFIG[zone].lanList[0]!.lan);
  const sum: Money["sum"] = (yuan) => {
    const next = PRICES.findIndex((higherPrice) => yuan < higherPrice);
    const [from, to] = PRICES.slice(next < 0 ? -2 : next - 1) as [number, number];
    const [low, high] = [price(from), price(to)];
    const converted = low + ((yuan - from) / (to - from)) * (high - low);
    return Number.isInteger(high) ? Math.round(converted) : Math.round(converted * 100) / 100;
  };
  return { price, sum };
}
