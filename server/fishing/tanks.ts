import { FishLO, FishTypeLO } from "@/config/fishing";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import type { FishTankFishes_FishTank_S2C } from "@/proxy/proto/FishTankProto";
import { type Tank, tankBonus } from "@/rules/fishTank";
import type { Owned } from "@/rules/heroBonus";
import { type Fish, fishRecord, heldFish } from "../holdings/fish";
import type { Player } from "../Player";
import { records } from "../records";
import { rows } from "../tables";
import { fishingRecord, gearOf } from "./fisher";

/** Levels of the tanks by hero. Missing ones are at level 1. */
export const tankLevels = records("FishTank", () => ({ levels: {} as Record<string, number> }));

export const tankLevel = (player: Player, heroUuid: string): number => tankLevels(player).levels[heroUuid] ?? 1;

export const fishIn = (player: Player, heroUuid: string): Fish[] => heldFish(player).filter((fish) => fish.heroUuid === heroUuid);

export const kindOf = ({ code }: Pick<Fish, "code">): number => rows(FishLO).get(code)?.type ?? 0;

/** A hero's tank as clients get it. */
export function tankRecord(player: Player, heroUuid: string): Tank {
  const inside = fishIn(player, heroUuid);
  const kinds = [...rows(FishTypeLO).keys()] as number[];
  const fishInfos = kinds.map((kind): [number, Fill<FishTankFishes_FishTank_S2C>] => [
    kind,
    { fishInfo: inside.filter((fish) => kindOf(fish) === kind).map(({ uuid, pos }) => ({ uuid, pos })) },
  ]);
  return { heroUuid, level: tankLevel(player, heroUuid), fishInfos: Dictionary.of(fishInfos) as never };
}

/** What fish add to heroes. */
export function ownedFish(player: Player): Pick<Owned, "fishes" | "fishTanks" | "breeder"> {
  const inside = heldFish(player).filter(({ heroUuid }) => heroUuid);
  return {
    fishes: inside.map(fishRecord),
    fishTanks: [...new Set(inside.map(({ heroUuid }) => heroUuid!))].map((uuid) => tankRecord(player, uuid)),
    breeder: tankBonus(gearOf(fishingRecord(player))),
  };
}
