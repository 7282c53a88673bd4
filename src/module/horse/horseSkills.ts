import { i18n } from "@/extension/language/i18n";
import { ownRows } from "@/rules/rows";
import { vehicleSkills } from "@/rules/vehicles";
import type { SkillItemData } from "../heroSkill/SkillItemComponent";

/** A vehicle's skills as cells show them, with what is still missing. */
export const horseSkills = (code: number, star: number, level: number, isOwned = true): SkillItemData[] =>
  vehicleSkills(code, star, ownRows).map((skill) => ({
    code: skill.code,
    unlock: isOwned && skill.star <= star && skill.level <= level,
    unlockTips: skill.star > star ? i18n`${skill.star}星解锁` : i18n`载具达到${skill.level}解锁`,
  }));
