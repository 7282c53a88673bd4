import { RefClass } from "@/extension/basecore/ClassUtils";
import { int, jsonText, lang, listTable, ref, table, text, triples } from "./table";

@RefClass
export class EquipLO extends table({ code: int }) {}

@RefClass
export class EquipSuitLO extends table({ id: int }) {}

/** A piece's attributes at a level and the price of reaching it. */
@RefClass
export class EquipUpgradeCostsLO extends listTable({ code: int, level: int, attr: jsonText, costs: triples }) {}

@RefClass
export class EquipUpsectionCostsLO extends listTable({
  code: int, section: int, name: lang, color: int, equipLevel: int, costs: triples,
}) {}

/** Magical treasures. */
@RefClass
export class MagicalLO extends table({
  code: int, name: lang, icon: text, desc: lang, type: int, color: int, starPoint: int, initEntryNum: jsonText,
}) {}

@RefClass
export class MagicalArtifactUpgradeLO extends listTable({ code: int, level: int, attr: jsonText, costs: triples }) {}

@RefClass
export class MagicalPoolLO extends table({ id: int, poolId: int }) {}

@RefClass
export class MagicalPositionAttrLO extends listTable({ position: int, level: int, entityCost: int, attr: jsonText }) {}

/** The row at position n prices reform star n. */
@RefClass
export class MagicalReformStarLO extends listTable({ id: int, costs: triples, attr: int, section: int, color: int }) {}

/** Costs are [quality, star, count] of the treasures consumed. */
@RefClass
export class MagicalSectionLO extends listTable({ code: int, id: int, level: int, attr: jsonText, costs: jsonText, exSkill: jsonText }) {}

@RefClass
export class MagicalSkillMapLO extends listTable({ code: int, id: int, skill: ref("SkillBaseLO") }) {}

@RefClass
export class MagicalUpgradeLO extends listTable({ code: int, level: int, attr: jsonText, exp: int }) {}

@RefClass
export class MagicalUpstarLO extends listTable({ code: int, level: int, attr: jsonText, skill: ref("SkillBaseLO") }) {}

@RefClass
export class RuneLO extends table({
  code: int, type: int, level: int, attr: jsonText, chipReward: triples, icon: text, name: lang, color: int, cartoon: text,
  special: int,
}) {}

/** Recipes, by the rune that they make. */
@RefClass
export class RuneCombineLO extends table({ code: int, costsRune: jsonText, attrs: jsonText, costs: triples }) {}

@RefClass
export class RuneSuitLO extends table({ id: int, level: int, suit: jsonText, skill: jsonText }) {}

/** The idle section that opens each rune position. */
@RefClass
export class RuneUnlockLO extends table({ id: int, condition: ref("HangUpLO") }) {}
