import {
  attrs, bust, int, json, jsonOf, jsonText, lang, listTable, model, picture, ref, rewards, single, table, text, triples,
} from "./table";

/** How heroes, enemies and all skins look; `size` is in percent. */
export class AvatarLO extends table({
  code: int, name: lang, avatar: picture, avatar2: picture, avatar3: picture, desc: lang, model, size: int, type: int,
  subtype: int, avatarFull: picture, dermaColor: int, dermaPic: text, voice: text, isMulTex: int, talks: jsonOf<string[]>(json),
  heroBust: bust,
}) {}

/** A hero species at one star level. `skillUnlock` has an entry for each skill column. */
export class HeroLO extends table({
  code: int, subType: int, name: lang, race: int, profession: int, initStar: int, maxLevel: int, baseAttr: attrs,
  upAttr: attrs, normalSkill: ref("SkillBaseLO"), skillUnlock: jsonOf<number[]>(), actSkill: ref("SkillBaseLO"),
  posSkill1: ref("SkillBaseLO"), posSkill2: ref("SkillBaseLO"), posSkill3: ref("SkillBaseLO"), initEnergy: int, maxEnergy: int,
  isShow: int, isStar: int, tier: int, posSkill4: ref("SkillBaseLO"), color: int, quality: int, starPoint: int,
  chipRewards: triples, avatarCode: ref("AvatarLO"), isVoidHero: int, obtainCondition: jsonText,
}) {}

/** Awakening levels of a species and the skills that each replaces. */
export class HeroAwakeLO extends listTable({
  subType: int, star: int, awakeLevel: int, cost: triples, attr: attrs, actSkill: ref("SkillBaseLO"),
  posSkill1: ref("SkillBaseLO"), posSkill2: ref("SkillBaseLO"), posSkill3: ref("SkillBaseLO"),
}) {}

/** Hero skins; the code is the skin's avatar too. */
export class HeroDermaLO extends table({
  code: int, subType: int, skill: ref("SkillBaseLO"), attr: attrs, costs: triples, desc: lang,
}) {}

/** Potential levels of a hero. */
export class HeroFosterLO extends listTable({
  code: int, level: int, fosterCosts: single(triples), fosterAttr: attrs, attrRange: text, upgradeCosts: triples,
  upgradeAttr: attrs,
}) {}

/** Species in the handbook, each with the hero that is shown for it. */
export class HeroHandbookLO extends table({ subType: int, rewards, img: text, code: ref("HeroLO") }) {}

export class HeroRollbackLO extends table({ starLevel: int, selfNum: int, rewards: triples, costs: triples, raceRewards: triples }) {}

/** Hero sections: the level cap, the total attributes, and the price of the next section. */
export class HeroSectionLO extends table({ id: int, level: int, attr: attrs, costs: triples }) {}

export class HeroStarHandbookLO extends table({ id: int, score: int, rewards }) {}

/** Transform levels of a hero. `progress` is the number of serums for a step, `type` marks a key level. */
export class HeroTransformLO extends listTable({
  code: int, transformLevel: int, progress: int, task: jsonOf<number[]>(),
  talent: jsonOf<[left: number, right: number] | []>(), attr: attrs,
  type: int, starPoint: int,
}) {}

/** One row per hero level, with the price of the next one. */
export class HeroUpgradeCostsLO extends listTable({ level: int, costs: triples }) {}

/** The hero one star higher, with the price and the player level that it takes. */
export class HeroUpstarCostsLO extends table({ code: int, nextCode: ref("HeroLO"), costs: triples, playerLevel: int }) {}

/** Not part of any bundle. */
export class HeroChallengeCreepLO extends table({
  code: int, heroPool: int, level: int, defenceLevel: int, life: int, atk: int, defence: int, speed: int, promoteRatio: int,
  normalSkill: int, actSkill: int, hurtRate: int, freeHurtRate: int, positionType: int, crit: int, toughness: int, hit: int,
  miss: int, armorBreak: int, freeControl: int,
}) {}
