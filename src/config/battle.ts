import type { Condition } from "@/rules/battle/conditions";
import { attrs, effect, int, intLists, ints, json, jsonOf, lang, picture, ref, refs, table, text } from "./table";

/** Attributes by type. */
export class AttributeDescLO extends table({ type: int, shortDesc: lang }) {}

/**
 * Buffs that skills give. `effect` holds the strength in ten-thousandths, `totalTimes` how many of the bearer's turns it lasts (0: to the
 * end), `canOverlay` how often a hero can have it at once, `tiggerRate` the chance that it works (0: always).
 */
export class BuffLO extends table({
  id: int, type: int, tiggerRate: int, effect: jsonOf<number[]>(json), totalTimes: int, canDisperse: int, canOverlay: int, gainType: int,
  /** Numbers or conditions, depending on `type`. */
  effectEx: jsonOf<never[]>(json),
}) {}

/** Look of a buff type: its icon, whether it is good (1) or bad (2), and its effect's model, drawing order and anchor. */
export class BuffResLO extends table({
  id: int, name: lang, icon: text, kind: int, modelId: effect, derma: jsonOf<[skin: number, model: string][]>(json), effectlayer: int,
  effectPosition: int,
}) {}

/** Enemies, each with the look of a hero. */
export class CreepLO extends table({ code: int, heroId: ref("HeroLO") }) {}

/** A skill at one level. `attr` applies from the start of a battle, in ten-thousandths: shares of plain attributes, points of rates. */
export class SkillBaseLO extends table({
  id: int, name: lang, subType: int, desc: lang, iconName: picture, conduct: int, action: int, angerCost: int, level: int,
  skillEffect: refs("SkillEffectLO"), tiggerCondition: jsonOf<Condition[]>(json), times: int, attr: attrs, invalid: int, subSkills: ints,
  skillType: int, killRecover: int, nextCode: ref("SkillBaseLO"), roundTrTimes: int, allTrTimes: int, derma: intLists,
}) {}

/**
 * One effect of a skill: its targets (`hurtTarget` -1: all), its strength (`coefficient`, in thousandths of `numericalSource`), and its
 * buffs after the hit, before it, and for the hit alone.
 */
export class SkillEffectLO extends table({
  id: int, type: int, targetType: int, hurtTarget: int, hurtTargetNum: int, numericalSource: int, coefficient: int,
  buff: jsonOf<number[]>(json), tiggerCondition: jsonOf<Condition[]>(json), buffBefore: jsonOf<number[]>(json), modelId: text,
  addition: text, typeEx: jsonOf<number[]>(json), tmpBuff: jsonOf<number[]>(json),
}) {}

/** Lines of story scenes. */
export class StorySubLO extends table({ id: int, content: lang }) {}
