import { FishLO } from "@/config/fishing";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Fish_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { FULL_RATE } from "@/rules/fishing";
import type { Holding } from "../Holding";
import type { Player } from "../Player";
import { randomInt, randomUUID } from "../random";
import { row } from "../tables";

export interface Fish {
  uuid: string;
  code: number;
  size: number;
  /** Bonus for its hero, by attribute. */
  attr: Record<number, number>;
  /** The hero in whose tank it is, and the slot of its kind. */
  heroUuid?: string;
  pos?: number;
}

declare module "../Player" {
  interface Holdings {
    fish?: Fish[];
  }
}

export const heldFish = ({ holdings }: Pick<Player, "holdings">): readonly Fish[] => holdings.fish ?? [];

/** Returns a fish with random size and attributes, which `bonus` raises by ten-thousandths. */
export function newFish({ code, sizeRage, attrRage }: FishLO, bonus = { size: 0, attr: 0 }): Fish {
  const between = ([min, max]: readonly [number, number], bonusRate: number): number =>
    Math.round((min + randomInt(max - min + 1)) * (1 + bonusRate / FULL_RATE));
  return {
    uuid: randomUUID(),
    code,
    size: between(sizeRage ?? [1, 1], bonus.size),
    attr: Object.fromEntries((attrRage ?? []).map(([type, ...range]) => [type, between(range, bonus.attr)])),
  };
}

/** A fish as clients get it. */
export const fishRecord = ({ uuid, code, size, attr }: Fish): Fill<Fish_GameDef_S2C> =>
  ({ uuid, code, size, attr: Dictionary.ofRecord(attr) });

export default {
  type: Entity.EEntityTypeFish,
  list: "fishes",
  give(holdings, code, num) {
    const caught = Array.from({ length: num }, () => newFish(row(FishLO, code)));
    holdings.fish = [...(holdings.fish ?? []), ...caught];
    return caught.map(fishRecord);
  },
} satisfies Holding;
