import { RuneLO } from "@/config/equip";
import type { Attribute } from "@/config/table";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Rune_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { ErrorCode, refuse } from "../errors";
import { addToStack, changePieces, type Piece } from "../hero/pieces";
import type { Holding } from "../Holding";
import type { Player } from "../Player";
import { row } from "../tables";

export interface Rune extends Piece {
  /** Where it is worn. */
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
  return { ...rune, choseAttr: Dictionary.of(chosen ? [chosen] : []) };
}

/** Adds runes to the stack of equal ones, or creates it. */
export function addRunes(runes: Rune[], code: number, num: number, chosen?: Attribute): Rune {
  const stack = runes.find((rune) => rune.num && rune.code === code && !rune.heroUuid && String(rune.chosen) === String(chosen));
  return addToStack(runes, stack, { code, num, ...(chosen && { chosen }) });
}

/** Changes a player's runes and returns the records of those that `act` returns. */
export function changeRunes(player: Player, act: (runes: Rune[]) => Rune[]): { runeList: ReturnType<typeof runeRecord>[] } {
  return { runeList: [...new Set(changePieces(player, "runes", act))].map(runeRecord) };
}

/** Puts a worn rune back on its stack. */
export function takeOff(runes: Rune[], rune: Rune): Rune[] {
  rune.num = 0;
  return [rune, addRunes(runes, rune.code, 1, rune.chosen)];
}

export default {
  type: Entity.EEntityTypeRune,
  list: "runes",
  give(holdings, code, num) {
    row(RuneLO, code);
    holdings.runes ??= [];
    const { uuid } = addRunes(holdings.runes, code, num);
    return [{ uuid, code, num }];
  },
  take(holdings, code, num) {
    const runes = holdings.runes ?? [];
    const stack = runes.find((rune) => rune.code === code && !rune.heroUuid && rune.num >= num) ?? refuse(ErrorCode.LackItem);
    stack.num -= num;
    holdings.runes = runes.filter((rune) => rune.num);
    return [{ uuid: stack.uuid, num }];
  },
} satisfies Holding;
