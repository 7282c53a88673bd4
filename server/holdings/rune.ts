import { RuneLO } from "@/config/equip";
import type { Attribute } from "@/config/table";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Rune_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { ErrorCode, refuse } from "../errors";
import type { Holding } from "../Holding";
import type { Holdings, Player } from "../Player";
import { randomUUID } from "../random";
import { row } from "../tables";

export interface Rune {
  uuid: string;
  code: number;
  num: number;
  /** Who wears it, and where; a worn rune stands alone. */
  heroUuid?: string;
  pos?: number;
  /** The attribute that its maker chose. */
  chosen?: Attribute;
}

declare module "../Player" {
  interface Holdings {
    runes?: Rune[];
  }
}

/** A rune as clients get it. */
export function runeRecord({ chosen, ...rune }: Rune): Fill<Rune_GameDef_S2C> {
  const choseAttr = new Dictionary<number, number>();
  if (chosen) choseAttr.add(...chosen);
  return { ...rune, choseAttr };
}

/** Puts so many with those that are alike, which begin with them. */
export function stack(runes: Rune[], code: number, num: number, chosen?: Attribute): Rune {
  const alike = runes.find((rune) => rune.num && rune.code === code && !rune.heroUuid && String(rune.chosen) === String(chosen));
  if (alike) alike.num += num;
  else runes.push({ uuid: randomUUID(), code, num, ...(chosen && { chosen }) });
  return alike ?? runes.at(-1)!;
}

export const ownRune = (runes: readonly Rune[], uuid: string | undefined): Rune =>
  runes.find((rune) => rune.uuid === uuid) ?? refuse(ErrorCode.Missing);

/** Changes a player's runes and gives the records of those that it touches. */
export function changeRunes(player: Player, act: (runes: Rune[]) => Rune[]): { runeList: ReturnType<typeof runeRecord>[] } {
  const runes = structuredClone(player.holdings.runes ?? []) as Rune[];
  const touched = new Set(act(runes));
  const left = runes.filter(({ num }) => num > 0);
  Object.assign(player, { holdings: { ...player.holdings, runes: left } satisfies Player["holdings"] as Holdings });
  return { runeList: [...touched].map(runeRecord) };
}

export default {
  type: Entity.EEntityTypeRune,
  list: "runes",
  give(holdings, code, num) {
    row(RuneLO, code);
    const { uuid } = stack((holdings.runes ??= []), code, num);
    return [{ uuid, code, num }];
  },
  take(holdings, code, num) {
    const runes = holdings.runes ?? [];
    const held = runes.find((rune) => rune.code === code && !rune.heroUuid && rune.num >= num) ?? refuse(ErrorCode.LackItem);
    held.num -= num;
    holdings.runes = runes.filter((rune) => rune.num);
    return [{ uuid: held.uuid, num }];
  },
} satisfies Holding;
