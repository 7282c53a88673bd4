import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { ErrorCode, refuse } from "./errors";
import { knownHeroesToChips } from "./hero/heroes";
import type { Holding } from "./Holding";
import { changeHoldings, type Holdings, type Player } from "./Player";

/** Replies and pushes have fields of these names. */
export interface Settled {
  clientCost: Fill<SClientCost_GameDef_S2C>;
  clientReward: Fill<SClientReward_GameDef_S2C>;
}

const files = import.meta.glob<Holding>("./holdings/*.ts", { eager: true, import: "default" });
const holdingOf = (type: number): Holding =>
  Object.values(files).find((holding) => holding.type === (type as Entity)) ?? refuse(ErrorCode.NotBuilt);

/**
 * Takes a cost from a player and gives a reward. If the player can't pay or an entry is invalid, nothing changes and the request is
 * refused. Call it before anything else changes.
 */
export function settle(player: Player, cost: Iterable<Triple>, reward: Iterable<Triple> = []): Settled {
  const holdings = structuredClone(player.holdings) as Holdings;
  const settled = {
    clientCost: apply(cost, ({ take }, code, num) => (take ?? refuse(ErrorCode.BadRequest))(holdings, code, num)),
    clientReward: apply(knownHeroesToChips(holdings, reward), ({ give }, code, num) => give(holdings, code, num)),
  };
  changeHoldings(player, holdings);
  return settled;
}

/** Whether a player has enough money and items for a cost. */
export const canPay = ({ holdings: { money, items } }: Player, cost: Iterable<Triple>): boolean =>
  Array.from(cost).every(([type, code, num]) => {
    const amounts = type === Number(Entity.EEntityTypeMoney) ? money : items;
    return (amounts[code] ?? 0) >= num;
  });

function apply(entries: Iterable<Triple>, change: (holding: Holding, code: number, num: number) => object[]): Record<string, object[]> {
  const lists: Record<string, object[]> = {};
  for (const [type, code, num] of entries) {
    const holding = holdingOf(type);
    if (!Number.isSafeInteger(num) || num <= 0) refuse(ErrorCode.BadRequest);
    const records = change(holding, code, num);
    lists[holding.list] = [...(lists[holding.list] ?? []), ...records];
  }
  return lists;
}
