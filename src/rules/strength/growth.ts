import { HeroAwakeLO, HeroLO, HeroSectionLO } from "@/config/hero";
import type { HeroBonusRule } from "../heroBonus";

/** Columns with a hero's skills, in the order of `skillUnlock`. */
const COLUMNS = ["normalSkill", "actSkill", "posSkill1", "posSkill2", "posSkill3", "posSkill4"] as const;

/** The hero's own star, level, section and awakening. */
const growth: HeroBonusRule = ({ code = 0, level = 1, sectionLevel = 0, awakeLevel = 0 }, _owned, rows) => {
  const hero = rows(HeroLO).get(code);
  if (!hero) return {};
  const awakening = rows(HeroAwakeLO).all.find((row) => row.subType === hero.subType && row.awakeLevel === awakeLevel);
  const unlockSections = hero.skillUnlock ?? [];
  const skills = COLUMNS.map((column) => (awakening as Partial<typeof hero> | undefined)?.[column] || hero[column]);
  return {
    attr: [
      ...hero.baseAttr,
      ...hero.upAttr.map(([type, value]) => [type, value * (level - 1)] as const),
      ...(rows(HeroSectionLO).get(sectionLevel)?.attr ?? []),
      ...(awakening?.attr ?? []),
    ],
    skills: skills.filter((skill, i) => skill && (unlockSections[i] ?? 0) <= sectionLevel),
  };
};

export default growth;
