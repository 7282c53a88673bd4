import { GuildSkillLO } from "@/config/guild";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { GuildSkill_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import * as GuildSkillProto from "@/proxy/proto/GuildSkillProto";
import { mergeAmounts } from "@/rules/costs";
import { guildSkillCode, meetsSkills } from "@/rules/guild";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { ownGuildOf } from "../guild/guilds";
import { guildSkillList, guildSkills } from "../guild/guildSkills";
import type { Player } from "../Player";
import { settle } from "../settle";
import { constant, row } from "../tables";

const learned = (player: Player): { skillList: Fill<GuildSkill_GameDef_S2C>[] } => ({ skillList: guildSkillList(player) });

/** Cost from one level to another. A skill's rows have its code plus their level. */
function levelCosts(code: number, from: number, to: number): Triple[] {
  const costs: Triple[] = [];
  for (let level = from + 1; level <= to; level++) costs.push(...row(GuildSkillLO, code + level).costs.triples);
  return costs;
}

export default family("GuildSkill", Feature.Guild, GuildSkillProto, {
  GetGuildSkillInfo: (_message, { player }) => learned(player),

  LearnGuildSkill({ professionType = 0, type = 0, num = 1 }, { player, world }) {
    ownGuildOf(player, world);
    const { levels } = guildSkills(player);
    const code = guildSkillCode(professionType, type);
    const level = levels[code] ?? 0;
    if (num < 1) refuse(ErrorCode.BadRequest);
    const levelOf = (otherType: number): number => levels[guildSkillCode(professionType, otherType)] ?? 0;
    if (!meetsSkills(row(GuildSkillLO, code + level + 1), levelOf)) refuse(ErrorCode.NotReached);
    const { clientCost } = settle(player, mergeAmounts(levelCosts(code, level, level + num)));
    levels[code] = level + num;
    return { clientCost, ...learned(player) };
  },

  /** Resets all skills of a profession and refunds their cost. */
  ResetGuildSkill({ professionType = 0 }, { player, world }) {
    ownGuildOf(player, world);
    const { levels } = guildSkills(player);
    // Codes begin with the profession.
    const skills = Object.entries(levels).filter(([code]) => Math.floor(Number(code) / guildSkillCode(1, 0)) === professionType);
    if (!skills.length) refuse(ErrorCode.Missing);
    const refund = mergeAmounts(skills.flatMap(([code, level]) => levelCosts(Number(code), 0, level)));
    const settled = settle(player, constant<Triple[]>("GuildSkillResetCosts"), refund);
    for (const [code] of skills) delete levels[Number(code)];
    return { ...settled, ...learned(player) };
  },
});
