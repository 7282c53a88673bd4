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
    if (isOfTreasures) return rows(MagicalLO).get(code)?.color === wish[0];
    const rune = rows(RuneLO).get(code);
    return !!rune && rune.level === wish[1] && (!wish[0] || rune.type === wish[0]);
  };
  return {
    isOfTreasures,
    target,
    takes: ({ code = 0, heroUuid, level, starLevel }) =>
      code !== target && !heroUuid && fits(code) && (!isOfTreasures || (level === 1 && !starLevel)),
  };
}
