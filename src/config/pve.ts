import {
  costs, int, ints, json, jsonOf, lang, listTable, long, picture, ref, refs, rewards, single, table, text, triples,
} from "./table";

/** An enemy in a battle. */
interface Creep {
  code: number;
  level: number;
}

/** An enemy in a cell of its own. `life` and `atk` multiply the usual values of its level. */
export type CreepCell = readonly [creep: number, level: number, life?: number, atk?: number, isBoss?: 1];
const creep = jsonOf<CreepCell>();
/** Enemies by position. */
export const creeps = { creep1: creep, creep2: creep, creep3: creep, creep4: creep, creep5: creep, creep6: creep };

/** A layer of the maze: `guards` stand in the way, `boss` before the door; `events`: [event, how many]. */
export class AbyssMazeLO extends table({
  id: int, name: lang, size: int, guards: jsonOf<Creep[]>(), guardCapacity: int, boss: jsonOf<Creep[]>(), bossCapacity: int,
  events: jsonOf<[event: number, count: number][]>(),
}) {}

/** `life`: percent that each hero gains or loses; `needs`: the prop that it takes; `rewards` count once for each layer. */
export class AbyssMazeEventLO extends table({
  id: int, type: int, name: lang, desc: lang, icon: picture, life: int, needs: ref("AbyssMazeEventLO"), costs: triples, rewards: triples,
}) {}

/** The stages of the canyon, in their order. */
export class CanyonLO extends table({ id: int, name: lang, fightCapacity: long, creep: jsonOf<Creep[]>(), rewards }) {}

export class CanyonAchievementLO extends table({ id: int, rewards: json, rewardsSpar: json }) {}

/** The blessings of the canyon: `subType` says which one, `skill` what it does at a level, `weight` how often it's offered. */
export class CanyonLevelLO extends listTable({ subType: int, level: int, skill: ref("SkillBaseLO"), weight: int }) {}

/** The row at position n is the crystal of quality n + 1. */
export class CrystalTowerLO extends table({ id: int, costs: single(costs), desc: lang, crystalContent: lang }) {}

export class CrystalTowerTargetLO extends table({ id: int, costs: single(costs), reward: rewards }) {}

/** `weekNumL`: the days on which a chapter is open, Monday 1. */
export class DailyFortressChapterLO extends table({ id: int, name: lang, weekNumL: ints, stageL: refs("DailyFortressStageLO") }) {}

/** A reward for the first win of a stage: one [entity type, code, amount, chance of 10000] in a list of its own. */
type FirstReward = readonly [readonly [type: number, code: number, num: number, chance?: number]];

export class DailyFortressStageLO extends table({
  code: int, firstReward: jsonOf<FirstReward[]>(), commonReward: rewards, ...creeps, positionType: int, typeIcon: text, fightCapacity: int,
  stageName: lang, hangUpSystemId: int,
}) {}

export class ServerBossBossLO extends table({
  code: int, ...creeps, positionType: int, bossAvatar: text, ext_background: picture, battle_background: picture,
}) {}

export class ServerBossTargetLO extends table({ id: int, bossCode: ref("ServerBossBossLO"), target: long, rewards }) {}

/** Floors of the endless tower. */
export class StaircaseTowerLO extends table({
  id: int, name: lang, fightCapacity: long, achieveReward: triples, passReward: triples, everyReward: triples, creep: jsonOf<CreepCell[]>(),
  positionType: text,
}) {}

export class TowerLO extends table({ id: int, place: ints, fightCapacity: int, details: text }) {}

/** The boss of each weekday, Monday 1. */
export class TrialBossBossLO extends table({
  code: int, weekNum: int, ...creeps, positionType: int, bossAvatar: text, ext_background: picture, battle_background: picture,
}) {}

export class TrialBossTargetLO extends table({ id: int, bossCode: ref("TrialBossBossLO"), target: long, rewards }) {}
