import { HeroLO } from "@/config/hero";
import { HeroArtifactLO } from "@/config/heroArtifact";
import { newUnlockResult, type UnlockCondition, UnlockMgr } from "@/core/manager/UnlockMgr";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { ItemDataLoader } from "../bag/ItemEntity";
import { HeroModule } from "../hero/HeroModule";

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
  if (type === Entity.EEntityTypeHero) return isHeroObtainable(code);
  if (type === Entity.EEntityTypeItem) {
    const [first] = new ItemDataLoader({ type, code }).pool;
    return first?.[0] !== Entity.EEntityTypeHero || isHeroObtainable(first[1]);
  }
  if (type !== Entity.EEntityTypeHeroArtifact) return true;
  const hero = HeroModule.Ins.getSomeHeroBySubType(HeroArtifactLO.get(code)?.exType ?? 0);
  return !hero || isHeroObtainable(hero.code);
}
