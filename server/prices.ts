import { PublicBuyCostLO } from "@/config/item";
import type { Triple } from "@/config/table";
import { ErrorCode, refuse } from "./errors";
import { rows } from "./tables";

/** What the next so many of a kind cost after those bought already; the last price holds on. */
export function pricesOf(type: number, bought: number, count = 1): Triple[] {
  const tiers = [...rows(PublicBuyCostLO).values()].filter((tier) => tier.type === type);
  const tierOf = (place: number) => tiers.find(({ num }) => num === place) ?? tiers.at(-1) ?? refuse(ErrorCode.BadRequest);
  return Array.from({ length: count }, (_, i) => tierOf(bought + i + 1)).flatMap(({ costs }) => costs.triples);
}
