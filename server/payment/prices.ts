import { PublicBuyCostLO } from "@/config/item";
import type { Triple } from "@/config/table";
import { ErrorCode, refuse } from "../errors";
import type { Player } from "../Player";
import { settle, type Settled } from "../settle";
import { rows } from "../tables";

/** Price of the next `count` ones after `bought`; the last price stays. */
export function pricesOf(type: number, bought: number, count = 1): Triple[] {
  const tiers = rows(PublicBuyCostLO).all.filter((tier) => tier.type === type);
  const tierOf = (place: number) => tiers.find(({ num }) => num === place) ?? tiers.at(-1) ?? refuse(ErrorCode.BadRequest);
  return Array.from({ length: count }, (_, index) => tierOf(bought + index + 1)).flatMap(({ costs }) => costs.triples);
}

/** Sells more of something with a daily limit, and returns the cost. */
export function buyMore(player: Player, state: { bought: number }, type: number, num: number, limit: number): Settled["clientCost"] {
  if (num <= 0) refuse(ErrorCode.BadRequest);
  if (state.bought + num > limit) refuse(ErrorCode.Limit);
  const { clientCost } = settle(player, pricesOf(type, state.bought, num));
  state.bought += num;
  return clientCost;
}
