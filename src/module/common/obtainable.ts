import { HeroLO } from "@/config/hero";
import { newUnlockResult, type UnlockCondition, UnlockMgr } from "@/core/manager/UnlockMgr";
import { EntityDataLoader } from "./entites/EntityDataLoader";

/** Some heroes can be had only later; until then nothing shows them. */
export function isHeroObtainable(code: number): boolean {
  const condition = HeroLO.get(code)?.obtainCondition as UnlockCondition | null | undefined;
  if (!condition) return true;
  const result = newUnlockResult();
  UnlockMgr.Ins.checkPassForInfo(condition, result);
  return result.allow;
}

/** Of what belongs to a hero, such as their chips, the hero decides. */
export function isObtainable(type: number, code: number): boolean {
  const hero = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.heroCode;
  return !hero || isHeroObtainable(hero);
}
