import { attrs, int, jsonOf, lang, listTable, picture, ref, table, text, triples } from "./table";

/** Kinds of equipment. Every hero has one piece of each. */
export class EquipLO extends table({ code: int, icon: text, desc: lang }) {}

/** A piece's attributes at a level and the price of reaching it. */
export class EquipUpgradeCostsLO extends listTable({ code: int, level: int, attr: attrs, costs: triples }) {}

/** A piece's sections; `equipLevel` is the level that opens one, `costs` its price. */
export class EquipUpsectionCostsLO extends listTable({
  code: int, section: int, name: lang, color: int, equipLevel: int, costs: triples,
}) {}

/** Magical treasures. */
export class MagicalLO extends table({
  code: int, name: lang, icon: picture, desc: lang, type: int, color: int, starPoint: int,
  initEntryNum: jsonOf<[pool: number, least: number, most: number]>(),
  /** Experience that it gives when another one consumes it. */
  exp: int,
}) {}

export class MagicalArtifactUpgradeLO extends listTable({ code: int, level: int, attr: attrs, costs: triples }) {}

export class MagicalPoolLO extends table({ id: int, poolId: int }) {}

export class MagicalPositionAttrLO extends listTable({ position: int, level: int, entityCost: int, attr: attrs }) {}

/** The row at position n prices reform star n. */
export class MagicalReformStarLO extends listTable({ id: int, costs: triples, attr: int, section: int, color: int }) {}

/** Which treasures or toys a section consumes. */
export type MaterialCost = readonly [quality: number, star: number, count: number];

export class MagicalSectionLO extends listTable({
  code: int, id: int, level: int, attr: attrs, costs: jsonOf<MaterialCost[]>(), exSkill: jsonOf<number[]>(),
}) {}

export class MagicalSkillMapLO extends listTable({ code: int, id: int, skill: ref("SkillBaseLO") }) {}

export class MagicalUpgradeLO extends listTable({ code: int, level: int, attr: attrs, exp: int }) {}

export class MagicalUpstarLO extends listTable({ code: int, level: int, attr: attrs, skill: ref("SkillBaseLO") }) {}

export class RuneLO extends table({
  code: int, type: int, level: int, attr: attrs, chipReward: triples, icon: text, name: lang, color: int, cartoon: text,
  special: int,
}) {}

/** Runes that a recipe consumes: of a code as [entity type, code, count], or of a kind as [type, level, count]. */
export type RuneCost = readonly [kind: number, spec: readonly [number, number, number]];

/** Recipes, by the rune that they make. The rune gets one of the attributes in `attrs` besides its own. */
export class RuneCombineLO extends table({
  code: int, costsRune: jsonOf<RuneCost[]>(), attrs: jsonOf<[id: number, type: number, value: number][]>(), costs: triples,
}) {}

/** Rune suits. A hero who wears enough of the runes has the skill. */
export class RuneSuitLO extends table({
  id: int, level: int, suit: jsonOf<[count: number, runes: number[]]>(), skill: jsonOf<number[]>(),
}) {}

/** The idle section that opens each rune position. */
export class RuneUnlockLO extends table({ id: int, condition: ref("HangUpLO") }) {}
