import { ListView } from "@/component/ui/list/ListView";
import type { HeroLO } from "@/config/hero";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { SkillItemData } from "./SkillItemComponent";

/** The skills of an enemy. */
@RefClass
export class BossSkills extends ListView {
  set hero(hero: HeroLO | null | undefined) {
    const codes = hero ? [hero.normalSkill, hero.actSkill, hero.posSkill1, hero.posSkill2] : [];
    this.dataProvider = codes.flatMap((code): SkillItemData[] => (code ? [{ code, showSkillType: false }] : []));
  }
}
