import {
  type Attribute, attrs, costs, entityLists, int, jsonOf, lang, long, number, picture, ref, refs, rewards, single, table, text, triples,
} from "./table";

/**
 * Sections of the idle stages, numbered from 1 without gaps. `sectionType` 0: the torch fights alone. `hangUpReward` is earned per hour,
 * `achieveRewards` once for reaching the section.
 */
export class HangUpLO extends table({
  id: int, chapterID: ref("HangUpChapterLO"), sectionType: int, round: refs("HangUpCreepLO"), passRewards: rewards,
  hangUpReward: entityLists, achieveRewards: triples,
}) {}

const chapter = { id: int, name: lang, background: picture, img: text, desc: lang };
/**
 * Enemies of a round. `level` sets their strength, `battleRound` the most turns. `life` and `atk` are the first enemy's, in percent of the
 * others'.
 */
const creeps = { id: int, battleRound: int, creeps: refs("CreepLO"), level: int, life: int, atk: int };
/** Torches: duration in seconds, speed in percent, attacks per second. */
const turret = {
  id: int, duration: int, buff: attrs, speed: int, frequence: number, name: lang, cost: single(costs),
  skill: ref("SkillBaseLO"), model: text,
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

export class HangUpCompetitionInspireLO extends table({ level: int, costs: single(triples), attr: attrs }) {}
