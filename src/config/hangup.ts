import {
  type Attribute, attrs, costs, entityLists, int, jsonOf, lang, long, number, picture, ref, refs, rewards, table, text, triples,
} from "./table";

/**
 * Sections of the idle stages, numbered from 1 without holes; `sectionType` 0: the torch fights alone. `hangUpReward` is what an
 * hour earns, `achieveRewards` what reaching the section is worth once.
 */
export class HangUpLO extends table({
  id: int, chapterID: ref("HangUpChapterLO"), sectionType: int, round: refs("HangUpCreepLO"), passRewards: rewards,
  hangUpReward: entityLists, achieveRewards: triples,
}) {}

const chapter = { id: int, name: lang, background: picture, img: text, desc: lang };
/**
 * The enemies of a round, as strong as those of a stage, and the turns that it lasts at most; the first one has so many percent of the
 * others' life and attack.
 */
const creeps = { id: int, battleRound: int, creeps: refs("CreepLO"), level: int, life: int, atk: int };
/** Torches: seconds and speed (in percent) that one gives, its attacks a second. */
const turret = {
  id: int, duration: int, buff: attrs, speed: int, frequence: number, name: lang, cost: costs, skill: ref("SkillBaseLO"), model: text,
};

export class HangUpChapterLO extends table(chapter) {}
export class HangUpCreepLO extends table(creeps) {}
export class HangUpTurretLO extends table(turret) {}

/** Sections of the clearing race. */
export class HangUpCompetitionLO extends table({
  id: int, chapterID: ref("HangUpCompetitionChapterLO"), rewards, rewardsShow: text, hangUpReward: entityLists,
  round: refs("HangUpCompetitionCreepLO"), passRewards: rewards, sectionType: int, baseGold: long,
}) {}
export class HangUpCompetitionChapterLO extends table(chapter) {}
export class HangUpCompetitionCreepLO extends table(creeps) {}
export class HangUpCompetitionTurretLO extends table(turret) {}

/** Timed buffs of the race. */
export class HangUpCompetitionEncounterLO extends table({
  id: int, buffType: int, effect: jsonOf<Attribute[] | [thousandths: number]>(), duration: int,
}) {}

export class HangUpCompetitionInspireLO extends table({ level: int, costs: triples, attr: attrs }) {}

export class TouchGoldHandRewardsLO extends table({ id: int }) {}
