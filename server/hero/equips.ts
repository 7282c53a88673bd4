import { EquipLO } from "@/config/equip";
import type { Player } from "../Player";
import { records } from "../records";
import { rows } from "../tables";

export interface Piece {
  uuid: string;
  code: number;
  heroUuid: string;
  level: number;
  sectionLevel: number;
}

type Growth = Pick<Piece, "level" | "sectionLevel">;

export const NEW: Growth = { level: 0, sectionLevel: 0 };

/** Growth of pieces, by hero and code. Pieces without an entry are as new. */
const recordOf = records("Equip", () => ({ pieces: {} as Record<string, Record<number, Growth>> }));

/** Every hero has one piece of each kind. */
export function equipsOf(player: Player): Piece[] {
  const { pieces } = recordOf(player);
  const codes = rows(EquipLO).all.map(({ code }) => code);
  return player.holdings.heroes.flatMap(({ uuid: heroUuid }) =>
    codes.map((code) => ({ uuid: `${heroUuid}:${code}`, code, heroUuid, ...(pieces[heroUuid]?.[code] ?? NEW) })),
  );
}

/** Swaps the growth of two heroes' equipment. */
export function exchangeEquips(player: Player, heroUuid: string, otherUuid: string): void {
  const { pieces } = recordOf(player);
  [pieces[heroUuid], pieces[otherUuid]] = [pieces[otherUuid] ?? {}, pieces[heroUuid] ?? {}];
}

export function growEquip(player: Player, { heroUuid, code }: Piece, growth: Growth): void {
  const { pieces } = recordOf(player);
  pieces[heroUuid] = { ...pieces[heroUuid], [code]: growth };
}
