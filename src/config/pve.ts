import { costs, int, ints, json, jsonOf, jsonText, lang, listTable, long, ref, refs, rewards, table, text, triples } from "./table";

/** An enemy as the battles take it. */
interface Creep {
  code: number;
  level: number;
}

export class AbyssMazeLO extends table({ id: int }) {}

export class AbyssMazeConditionLO extends table({ id: int }) {}

export class AbyssMazeEventLO extends table({ id: int }) {}

export class AbyssMazeLimitLO extends table({ id: int }) {}

export class CanyonLO extends table({ id: int }) {}

export class CanyonAchievementLO extends table({ id: int, rewards: json, rewardsSpar: json }) {}

export class CanyonBuffPoolLO extends table({ id: int }) {}

export class CanyonLevelLO extends listTable({ subType: int, level: int, skill: ref("SkillBaseLO"), weight: int }) {}

/** The row at position n is the crystal of quality n + 1. */
export class CrystalTowerLO extends table({ id: int, costs, desc: lang, crystalContent: lang }) {}

export class CrystalTowerTargetLO extends table({ id: int, costs, reward: rewards }) {}

/** `weekNumL`: the days on which a chapter is open, Monday 1. */
export class DailyFortressChapterLO extends table({ id: int, name: lang, weekNumL: ints, stageL: refs("DailyFortressStageLO") }) {}

export class DailyFortressStageLO extends table({
  code: int, firstReward: jsonText, commonReward: rewards, creep1: jsonText, creep2: jsonText, creep3: jsonText, creep4: jsonText,
  creep5: jsonText, creep6: jsonText, positionType: int, typeIcon: text, fightCapacity: int, stageName: lang, hangUpSystemId: int,
}) {}

export class ServerBossBossLO extends table({
  code: int, creep1: jsonText, creep2: jsonText, creep3: jsonText, creep4: jsonText, creep5: jsonText, creep6: jsonText,
  positionType: int, bossAvatar: text, ext_background: text, battle_background: text,
}) {}

export class ServerBossTargetLO extends table({ id: int, target: long, rewards }) {}

/** Floors of the endless tower. */
export class StaircaseTowerLO extends table({
  id: int, name: lang, fightCapacity: long, achieveReward: triples, passReward: triples, everyReward: triples, creep: jsonOf<Creep[]>(),
  positionType: text,
}) {}

export class TowerLO extends table({ id: int, place: ints, fightCapacity: int, details: text }) {}

/** The boss of each weekday, Monday 1. */
export class TrialBossBossLO extends table({
  code: int, weekNum: int, creep1: jsonText, creep2: jsonText, creep3: jsonText, creep4: jsonText, creep5: jsonText,
  creep6: jsonText, positionType: int, bossAvatar: text, ext_background: text, battle_background: text,
}) {}

export class TrialBossTargetLO extends table({ id: int, target: long, rewards }) {}
