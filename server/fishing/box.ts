import { FishLO } from "@/config/fishing";
import type * as FishingProto from "@/proxy/proto/FishingProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import type { Handlers } from "../Family";
import { type Fish, heldFish } from "../holdings/fish";
import { changeHoldings, type Player } from "../Player";
import { settle } from "../settle";
import { row } from "../tables";

/** Fish outside of tanks, or in those of heroes who are gone. */
export function boxedFish(player: Player): Fish[] {
  const heroes = new Set(player.holdings.heroes.map(({ uuid }) => uuid));
  return heldFish(player).filter(({ heroUuid }) => !heroUuid || !heroes.has(heroUuid));
}

/** Removes fish from the box. `uuids` must not repeat. */
export function removeFish(player: Player, uuids: readonly string[]): Fish[] {
  const boxed = boxedFish(player);
  const removed = uuids.map((uuid) => boxed.find((fish) => fish.uuid === uuid) ?? refuse(ErrorCode.Missing));
  changeHoldings(player, { fish: heldFish(player).filter(({ uuid }) => !uuids.includes(uuid)) });
  return removed;
}

export const fishCost = (fish: readonly Fish[]) => ({ fishes: fish.map(({ uuid }) => ({ uuid, num: 1 })) });

export const box: Handlers<typeof FishingProto> = {
  /** A caught fish is in the box already. */
  PlaceFish() {},

  SellFish({ uuid, uuids }, session) {
    const { player } = session;
    const soldUuids = new Set(uuid ? [uuid, ...(uuids ?? [])] : uuids);
    const sold = removeFish(player, [...soldUuids]);
    const prices = sold.map(({ code }) => row(FishLO, code).basePrice ?? []);
    if (!sold.length || prices.some(({ length }) => !length)) refuse(ErrorCode.BadRequest);
    const gold = prices.flat();
    const { clientReward } = settle(player, [], gold);
    countDeed(session, When.SellGiveFishGold, gold.reduce((sum, [_type, _code, num]) => sum + num, 0));
    return { clientReward, clientCost: fishCost(sold) };
  },
};
