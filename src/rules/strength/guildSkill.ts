import { GuildSkillLO } from "@/config/guild";
import { HeroLO } from "@/config/hero";
import { guildSkillCode } from "../guild";
import type { HeroBonusRule } from "../heroBonus";

/** Skills learned in the guild's training centre, which strengthen one profession. */
const guildSkill: HeroBonusRule = ({ code = 0 }, { guildSkills = [] }, rows) => {
  const profession = rows(HeroLO).get(code)?.profession ?? 0;
  const firstCode = guildSkillCode(profession, 0);
  const endCode = guildSkillCode(profession + 1, 0);
  const professionSkills = guildSkills.filter((skill) => skill.code! > firstCode && skill.code! < endCode);
  return { attr: professionSkills.flatMap((skill) => [...(rows(GuildSkillLO).get(skill.code! + skill.level!)?.attrAdd ?? [])]) };
};

export default guildSkill;
