import { EquipUpgradeCostsLO, EquipUpsectionCostsLO } from "@/config/equip";
import type { Fill } from "@/extension/socket/fields";
import type { Equip_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { Rows } from "./rows";

// What pieces of equipment may do next, and what it takes: screens offer it, the server allows it.

type Piece = Fill<Equip_GameDef_S2C>;

export const levelRow = (code: number | undefined, level: number, rows: Rows): EquipUpgradeCostsLO | undefined =>
  rows(EquipUpgradeCostsLO).all.find((row) => row.code === code && row.level === level);

export const sectionRow = (code: number | undefined, section: number, rows: Rows): EquipUpsectionCostsLO | undefined =>
  rows(EquipUpsectionCostsLO).all.find((row) => row.code === code && row.section === section);

/** The level at which a section ends; 0 for the last one. */
export const sectionEnd = (code: number | undefined, section: number, rows: Rows): number =>
  sectionRow(code, section + 1, rows)?.equipLevel ?? 0;

/** The highest level of any piece. */
export const lastLevel = (rows: Rows): number => Math.max(0, ...rows(EquipUpgradeCostsLO).all.map(({ level }) => level));

export const isAtSectionEnd = ({ code, level = 0, sectionLevel = 0 }: Piece, rows: Rows): boolean => {
  const end = sectionEnd(code, sectionLevel, rows);
  return end > 0 && level >= end;
};

/** No piece is ahead of its hero. */
export const levelCap = ({ code, sectionLevel = 0 }: Piece, heroLevel: number, rows: Rows): number =>
  Math.min(sectionEnd(code, sectionLevel, rows) || lastLevel(rows), heroLevel);
