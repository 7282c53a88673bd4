import type { MaterialCost } from "./equip";
import { attrs, int, jsonOf, lang, listTable, picture, ref, table, triples } from "./table";

/** An artifact at one star level. `exSkillDesc` says what a skill does that has no name: "attribute:value", parted by ";". */
export class HeroArtifactLO extends table({
  code: int, name: lang, subType: int, sectionLevel: int, sectionMax: int, icon: picture, desc: lang, color: int,
  nextCode: ref("HeroArtifactLO"), costs: triples, baseAttr: attrs, sectionSkill: int, sectionSkillDesc: lang, starPoint: int,
  exType: int, exAttr: attrs, exSkill: jsonOf<number[]>(), exSkillDesc: lang, iconBig: picture, step: int,
}) {}

/** Entries that a re-roll can give a toy, which has one of a group at most: values by weight, from the lowest to the highest. */
export class HeroArtifactBaptizeLO extends table({
  code: int, attrQuality: int, attrGroup: int, attrType: int, attrWeight: int,
  attrRange: jsonOf<[weight: number, range: [low: number, high: number]][]>(),
}) {}

/** Contents of the claw machine: up to code 4 a group of prizes, above it an item line. */
export class HeroArtifactExplainLO extends table({ code: int, icon: lang }) {}

/** The stages of an artifact stand together, rising. `level` ends the one before; a skill takes the place of the artifact's own. */
export class HeroArtifactSectionLO extends listTable({
  code: int, id: int, level: int, attr: attrs, costs: jsonOf<MaterialCost[]>(), exSkill: jsonOf<number[]>(),
}) {}

/** The levels of an artifact stand together, rising. */
export class HeroArtifactUpgradeLO extends listTable({ code: int, level: int, attr: attrs, costs: triples }) {}
