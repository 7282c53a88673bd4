import { int, jsonText, lang, ref, rewards, table, text } from "./table";

/** Boxes for activity points. */
export class DailyTaskBoxRewardLO extends table({ id: int, exp: int, rewards }) {}

export class SecondAchievementLevelLO extends table({ level: int, rewards, isShow: int, exp: int }) {}

export class SecondAchievementTaskLO extends table({
  code: int, type: int, subType: int, level: int, target: text, rewards, icon: text, name: lang, desc: lang, progress: text,
  jumpModule: int, jumpModuleParams: text, battleType: int,
}) {}

export class TaskLO extends table({
  code: int, type: int, subType: int, level: int, condition: jsonText, index: int, nextCode: ref("TaskLO"), target: text, rewards,
  icon: text, title: lang, name: lang, desc: lang, progress: text, jumpModule: int, jumpModuleParams: text, isInit: int,
  isNow: int, map: int, targetTimes: int, isAuto: int, battleType: int, star: int,
}) {}

export class WeekTaskBoxRewardLO extends table({ id: int, exp: int, rewards }) {}
