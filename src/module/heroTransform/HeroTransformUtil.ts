import { HeroTransformLO } from "@/config/hero";
import { State } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { LogMgr } from "@/extension/log/LogMgr";
import { SECTION_STEPS, talentsOf } from "@/rules/heroTransform";
import { ownRows } from "@/rules/rows";
import { HeroModule } from "../hero/HeroModule";

export const PART_NAMES = ["头部改造", "躯干改造", "肢体改造", "尾部改造", "基因改造"];
export const NUMERALS = ["Ⅰ", "Ⅱ", "Ⅲ", "Ⅳ", "Ⅴ"];

/** Rows by hero code and level. */
const rowsByCode = new State(() => {
  const map = new Map<number, HeroTransformLO[]>();
  for (const row of HeroTransformLO.rows) {
    const rowsByLevel = map.get(row.code) ?? [];
    rowsByLevel[row.transformLevel] = row;
    map.set(row.code, rowsByLevel);
  }
  return map;
});

export const HeroTransformUtil = {
  getHeroTransformCurCfg: (code?: number, level?: number): HeroTransformLO | undefined => rowsByCode.value.get(code ?? 0)?.[level ?? -1],

  getHeroTransformNextCfg: (code?: number, level?: number): HeroTransformLO | undefined =>
    level === undefined ? undefined : HeroTransformUtil.getHeroTransformCurCfg(code, level + 1),

  /** The talents of the five sections. */
  getHeroTransformSkillList(code: number): [left: number, right: number][] | undefined {
    if (!rowsByCode.value.has(code)) return undefined;
    const talents = talentsOf(code, ownRows);
    if (talents.length === NUMERALS.length) return talents;
    LogMgr.logError("英雄改造天赋配置信息错误");
    return undefined;
  },

  checkHaveHeroCanTransform: (): boolean =>
    [...HeroModule.Ins.heroList].some(({ code, transformLevel = 0 }) => HeroTransformUtil.getHeroTransformNextCfg(code, transformLevel)),

  /** Returns the name of a body part's stage. `partStage` is the part's index times six, plus the stage. */
  getTransformName(partStage: number): string {
    const stage = partStage % SECTION_STEPS;
    if (!stage) return i18n("未改造");
    return i18n`${i18n(PART_NAMES[Math.floor(partStage / SECTION_STEPS)] ?? "")}.${NUMERALS[stage - 1]}阶段`;
  },

  getTransformSectionByLevel: (level = 0): number => Math.floor(level / SECTION_STEPS),

  clearCache: (): void => rowsByCode.reset(),
};
