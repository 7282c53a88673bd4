import { HeroLO } from "@/config/hero";
import { newUnlockResult, type UnlockCondition, UnlockMgr } from "@/core/manager/UnlockMgr";
import { EntityDataLoader } from "./entites/EntityDataLoader";

/** Whether the hero can be obtained yet. Until then nothing shows it. */
export function isHeroObtainable(code: number): boolean {
  const condition = HeroLO.get(code)?.obtainCondition as UnlockCondition | null | undefined;
  if (!condition) return true;
  const result = newUnlockResult();
  UnlockMgr.Ins.checkPassForInfo(condition, result);
  return result.allow;
}

/** Whether it can be obtained yet. For a hero's things, such as shards, the hero decides. */
export function isObtainable(type: number, code: number): boolean {
  const hero = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.heroCode;
  return !hero || isHeroObtainable(hero);
}
