import type { Condition } from "@/rules/battle/conditions";
import { attrs, effect, int, intLists, ints, json, jsonOf, lang, picture, ref, refs, table, text } from "./table";

/** Attributes by type. */
export class AttributeDescLO extends table({ type: int, shortDesc: lang }) {}

/**
 * What skills put on heroes. `effect` holds its strength in ten-thousandths, `totalTimes` for how many of its bearer's turns it
 * stays (0: to the end), `canOverlay` how often it can be borne at once, `tiggerRate` the chance that it sticks (0: always).
 */
export class BuffLO extends table({
  id: int, type: int, tiggerRate: int, effect: jsonOf<number[]>(json), totalTimes: int, canDisperse: int, canOverlay: int, gainType: int,
  /** By kind of buff, numbers or conditions. */
  effectEx: jsonOf<never[]>(json),
}) {}

/** How a buff of a type looks: its sign, whether it is good (1) or bad (2), and its effect's model, drawing order and anchor. */
export class BuffResLO extends table({
  id: int, name: lang, icon: text, kind: int, modelId: effect, derma: jsonOf<[skin: number, model: string][]>(json), effectlayer: int,
  effectPosition: int,
}) {}

/** Enemies, each in the likeness of a hero. */
export class CreepLO extends table({ code: int, heroId: ref("HeroLO") }) {}

export class CreepFactorLO extends table({ id: int }) {}

export class CreepLevelLO extends table({ id: int }) {}

/** A skill at one level. `attr` is what it gives to begin with: shares of attributes, points of rates, in ten-thousandths. */
export class SkillBaseLO extends table({
  id: int, name: lang, subType: int, desc: lang, iconName: picture, conduct: int, action: int, angerCost: int, level: int,
  skillEffect: refs("SkillEffectLO"), tiggerCondition: jsonOf<Condition[]>(json), times: int, attr: attrs, invalid: int, subSkills: ints,
  skillType: int, killRecover: int, nextCode: ref("SkillBaseLO"), roundTrTimes: int, allTrTimes: int, derma: intLists,
}) {}

/**
 * One thing that a skill does: to whom (`hurtTarget` -1: to all), how strong (`coefficient` in thousandths of `numericalSource`), and
 * the buffs that it brings: after the hit, before it, and for the hit alone.
 */
export class SkillEffectLO extends table({
  id: int, type: int, targetType: int, hurtTarget: int, hurtTargetNum: int, numericalSource: int, coefficient: int,
  buff: jsonOf<number[]>(json), tiggerCondition: jsonOf<Condition[]>(json), buffBefore: jsonOf<number[]>(json), modelId: text,
  addition: text, typeEx: jsonOf<number[]>(json), tmpBuff: jsonOf<number[]>(json),
}) {}

/** Lines of story scenes. */
export class StorySubLO extends table({ id: int, content: lang }) {}
