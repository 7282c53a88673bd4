import { RefClass } from "@/extension/basecore/ClassUtils";
import { int, intLists, ints, json, lang, picture, ref, refs, table, text } from "./table";

/** Attributes by type. */
@RefClass
export class AttributeDescLO extends table({ type: int, shortDesc: lang }) {}

/**
 * What skills put on heroes. `effect` holds its strength in ten-thousandths, `totalTimes` for how many of its bearer's turns it
 * stays (0: to the end), `canOverlay` how often it can be borne at once, `tiggerRate` the chance that it sticks (0: always).
 */
@RefClass
export class BuffLO extends table({
  id: int, type: int, tiggerRate: int, effect: json, totalTimes: int, canDisperse: int, canOverlay: int, gainType: int,
  effectEx: json,
}) {}

/** How a buff looks: its effect's model, drawing order and anchor. */
@RefClass
export class BuffResLO extends table({ id: int, name: lang, modelId: text, derma: json, effectlayer: int, effectPosition: int }) {}

/** Enemies, each in the likeness of a hero. */
@RefClass
export class CreepLO extends table({ code: int, heroId: ref("HeroLO") }) {}

@RefClass
export class CreepFactorLO extends table({ id: int }) {}

@RefClass
export class CreepLevelLO extends table({ id: int }) {}

/** A skill at one level. */
@RefClass
export class SkillBaseLO extends table({
  id: int, name: lang, subType: int, desc: lang, iconName: picture, conduct: int, action: int, angerCost: int, level: int,
  skillEffect: refs("SkillEffectLO"), tiggerCondition: json, times: int, attr: text, invalid: int, subSkills: ints,
  skillType: int, killRecover: int, nextCode: ref("SkillBaseLO"), roundTrTimes: int, allTrTimes: int, derma: intLists,
}) {}

/**
 * One thing that a skill does: to whom (`hurtTarget` -1: to all), how strong (`coefficient` in thousandths of `numericalSource`), and
 * the buffs that it brings: after the hit, before it, and for the hit alone.
 */
@RefClass
export class SkillEffectLO extends table({
  id: int, type: int, targetType: int, hurtTarget: int, hurtTargetNum: int, numericalSource: int, coefficient: int, buff: json,
  tiggerCondition: json, buffBefore: json, modelId: text, addition: text, typeEx: json, tmpBuff: json,
}) {}

/** Lines of story scenes. */
@RefClass
export class StorySubLO extends table({ id: int, content: lang }) {}
