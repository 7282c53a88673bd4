import { MagicalLO, RuneLO } from "@/config/equip";
import type { ItemLO } from "@/config/item";
import { EPropType_Prop_Enum as Kind } from "@/proxy/proto/PropProto";
import type { Rows } from "./rows";

interface Piece {
  code?: number;
  heroUuid?: string;
  level?: number;
  starLevel?: number;
}

/** Returns an exchange ticket's target, and which treasures or runes it accepts for that. */
export function ticketOf({ type, effect }: ItemLO, rows: Rows): { isOfTreasures: boolean; target: number; takes(piece: Piece): boolean } {
  const isOfTreasures = (type as Kind) === Kind.EPropTypeMagicalExchange;
  const [target, wish] = JSON.parse(effect) as [target: number, [color: number] | [type: number, level: number]];
  const fits = (code: number): boolean => {
    if (isOfTreasures) {
      const [color] = wish;
      return rows(MagicalLO).get(code)?.color === color;
    }
    const [runeType, runeLevel] = wish;
    const rune = rows(RuneLO).get(code);
    return !!rune && rune.level === runeLevel && (!runeType || rune.type === runeType);
  };
  return {
    isOfTreasures,
    target,
    takes({ code = 0, heroUuid, level, starLevel }) {
      if (code === target || heroUuid) return false;
      const isTrainedTreasure = isOfTreasures && (level !== 1 || !!starLevel);
      return !isTrainedTreasure && fits(code);
    },
  };
}
