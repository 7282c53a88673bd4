import { i18n } from "@/extension/language/i18n";
import { ownRows } from "@/rules/rows";
import { vehicleSkills, vehicleStar } from "@/rules/vehicles";
import type { SkillItemData } from "../heroSkill/SkillItemComponent";

/** Returns the cells of a vehicle's skills. */
export const horseSkills = (code: number, star: number, level: number, isOwned = true): SkillItemData[] =>
  vehicleSkills(code, star, ownRows).map((skill) => ({
    code: skill.code,
    unlock: isOwned && skill.level <= level,
    unlockTips: skill.level < Infinity ? i18n`载具达到${skill.level}级后解锁` : i18n("未解锁"),
  }));

/** Returns how the next star changes the skills: the new one, or the replaced one and its successor. */
export function nextStarSkills(code: number, star: number): { isNew: boolean; skills: number[] } {
  const currentSkills = vehicleStar(code, star, ownRows)?.skill ?? [];
  const nextSkills = vehicleStar(code, star + 1, ownRows)?.skill ?? [];
  if (nextSkills.length !== currentSkills.length) {
    return { isNew: true, skills: nextSkills.filter((skill) => !currentSkills.includes(skill)).slice(-1) };
  }
  const changedIndex = nextSkills.findIndex((skill, i) => skill !== currentSkills[i]);
  return { isNew: false, skills: changedIndex < 0 ? [] : [currentSkills[changedIndex]!, nextSkills[changedIndex]!] };
}
