import { FishingBoxUpgradeLO } from "@/config/fishing";
import type { Attribute } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type { FishEquipInfo_Fishing_S2C } from "@/proxy/proto/FishingProto";
import type { FishTankClientInfo_FishTank_S2C } from "@/proxy/proto/FishTankProto";
import type { Fish_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { FisherAttr, FULL_RATE } from "./fishing";
import type { Rows } from "./rows";

export type Tank = Fill<FishTankClientInfo_FishTank_S2C>;
type Fish = Fill<Fish_GameDef_S2C>;

/** Returns the gear's bonus for all tanks. The first piece with the attribute counts. */
export function tankBonus(equips: Iterable<Fill<FishEquipInfo_Fishing_S2C>> = []): number {
  for (const { currentAttr = [] } of equips) {
    const bonus = [...currentAttr].find(({ type }) => type === FisherAttr.Breeder)?.value;
    if (bonus) return bonus;
  }
  return 0;
}

/** Returns the summed attributes of a tank's fish, in the order of their first appearance. */
export function tankAttrs(fish: Iterable<Fish>, level: number, breeder: number, rows: Rows): Attribute[] {
  const bonus = rows(FishingBoxUpgradeLO).get(level)?.attributeBonuses ?? 0;
  const sum = new Map<number, number>();
  for (const { attr = [] } of fish) {
    for (const [type, value] of attr) sum.set(type, (sum.get(type) ?? 0) + value * (1 + bonus / FULL_RATE) * (1 + breeder / FULL_RATE));
  }
  return [...sum];
}

export const uuidsIn = ({ fishInfos }: Tank): string[] =>
  [...(fishInfos ?? [])].flatMap(([_type, { fishInfo }]) => Array.from(fishInfo ?? [], ({ uuid = "" }) => uuid));

/** Returns how many fish of a type a tank can hold. */
export const slotsOf = (level: number, type: number, rows: Rows): number =>
  new Map(rows(FishingBoxUpgradeLO).get(level)?.fishCfg).get(type) ?? 0;
