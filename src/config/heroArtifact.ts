import type { MaterialCost } from "./equip";
import { attrs, int, jsonOf, lang, listTable, picture, ref, table, triples } from "./table";

/** A toy at one star level. `exSkillDesc` describes a skill without a name, as "attribute:value" pairs separated by ";". */
export class HeroArtifactLO extends table({
  code: int, name: lang, subType: int, sectionLevel: int, sectionMax: int, icon: picture, desc: lang, color: int,
  nextCode: ref("HeroArtifactLO"), costs: triples, baseAttr: attrs, sectionSkill: int, sectionSkillDesc: lang, starPoint: int,
  exType: int, exAttr: attrs, exSkill: jsonOf<number[]>(), exSkillDesc: lang, iconBig: picture, step: int,
}) {}

/** Attributes that a re-roll can give a toy, at most one of each group. Ranges of values have weights, from the lowest to the highest. */
export class HeroArtifactBaptizeLO extends table({
  code: int, attrQuality: int, attrGroup: int, attrType: int, attrWeight: int,
  attrRange: jsonOf<[weight: number, range: [low: number, high: number]][]>(),
}) {}

/** Contents of the claw machine. Codes up to 4 are groups of toys, higher ones lists of items. */
export class HeroArtifactExplainLO extends table({ code: int, icon: lang }) {}

/** Consecutive, ascending stages of toys. `level` is the last level before a stage. A stage's skill replaces the toy's own. */
export class HeroArtifactSectionLO extends listTable({
  code: int, id: int, level: int, attr: attrs, costs: jsonOf<MaterialCost[]>(), exSkill: jsonOf<number[]>(),
}) {}

/** Levels of toys, consecutive and in ascending order. */
export class HeroArtifactUpgradeLO extends listTable({ code: int, level: int, attr: attrs, costs: triples }) {}
