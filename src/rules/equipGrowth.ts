import { EquipUpgradeCostsLO, EquipUpsectionCostsLO } from "@/config/equip";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type { Equip_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { mergeAmounts } from "./costs";
import type { Rows } from "./rows";

// Next steps and costs of equipment, shared by screens and server.

type Piece = Fill<Equip_GameDef_S2C>;

export const levelRow = (code: number | undefined, level: number, rows: Rows): EquipUpgradeCostsLO | undefined =>
  rows(EquipUpgradeCostsLO).all.find((row) => row.code === code && row.level === level);

export const sectionRow = (code: number | undefined, section: number, rows: Rows): EquipUpsectionCostsLO | undefined =>
  rows(EquipUpsectionCostsLO).all.find((row) => row.code === code && row.section === section);

/** Returns the level at which a section ends; 0 for the last section. */
export const sectionEnd = (code: number | undefined, section: number, rows: Rows): number =>
  sectionRow(code, section + 1, rows)?.equipLevel ?? 0;

/** The highest level of any piece. */
export const lastLevel = (rows: Rows): number => Math.max(0, ...rows(EquipUpgradeCostsLO).all.map(({ level }) => level));

export const isAtSectionEnd = ({ code, level = 0, sectionLevel = 0 }: Piece, rows: Rows): boolean => {
  const end = sectionEnd(code, sectionLevel, rows);
  return end > 0 && level >= end;
};

/** Returns a piece's highest level. It can't exceed its hero's. */
export const levelCap = ({ code, sectionLevel = 0 }: Piece, heroLevel: number, rows: Rows): number =>
  Math.min(sectionEnd(code, sectionLevel, rows) || lastLevel(rows), heroLevel);

interface Step {
  next: { level: number } | { sectionLevel: number };
  costs: readonly Triple[];
}

/** Returns the next step. A new section only starts if the hero's level allows further levels. */
function stepOf(piece: Piece, heroLevel: number, rows: Rows): Step | undefined {
  const { code, level = 0, sectionLevel = 0 } = piece;
  if (level < levelCap(piece, heroLevel, rows)) return { next: { level: level + 1 }, costs: levelRow(code, level + 1, rows)?.costs ?? [] };
  const next = { sectionLevel: sectionLevel + 1 };
  if (!isAtSectionEnd(piece, rows) || level >= levelCap({ code, ...next }, heroLevel, rows)) return undefined;
  return { next, costs: sectionRow(code, next.sectionLevel, rows)!.costs };
}

/** Upgrades a hero's pieces as far as affordable, always the lowest one first. If no step is, `costs` is the price of the first. */
export function upgradeAll<P extends Piece>(
  worn: readonly P[],
  heroLevel: number,
  canPay: (costs: Triple[]) => boolean,
  rows: Rows,
): { pieces: P[]; costs: readonly Triple[] } {
  const pieces = worn.map((piece) => ({ ...piece }));
  const upgrades = pieces.map((piece) => ({ piece, step: stepOf(piece, heroLevel, rows) }));
  let costs: readonly Triple[] = [];
  for (;;) {
    const possible = upgrades.filter(({ step }) => step).sort((a, b) => (a.piece.level ?? 0) - (b.piece.level ?? 0));
    const affordable = possible.find(({ step }) => canPay(mergeAmounts([...costs, ...step!.costs])));
    if (!affordable) return { pieces, costs: costs.length ? costs : (possible[0]?.step!.costs ?? []) };
    const { piece, step } = affordable;
    costs = mergeAmounts([...costs, ...step!.costs]);
    Object.assign(piece, step!.next);
    affordable.step = stepOf(piece, heroLevel, rows);
  }
}
