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

const costsUpTo = (code: number, from: number, to: number): Triple[] =>
  Array.from({ length: to - from }, (_, i) => row(GuildSkillLO, code + from + i + 1)).flatMap(({ costs }) => costs.triples);

export default family("GuildSkill", Feature.Guild, GuildSkillProto, {
  GetGuildSkillInfo: (_message, { player }) => learned(player),

  LearnGuildSkill({ professionType = 0, type = 0, num = 1 }, { player, world }) {
    ownGuildOf(player, world);
    const { levels } = guildSkills(player);
    const code = guildSkillCode(professionType, type);
    const level = levels[code] ?? 0;
    if (num < 1) refuse(ErrorCode.BadRequest);
    const levelOf = (other: number): number => levels[guildSkillCode(professionType, other)] ?? 0;
    if (!meetsSkills(row(GuildSkillLO, code + level + 1), levelOf)) refuse(ErrorCode.NotReached);
    const { clientCost } = settle(player, mergeAmounts(costsUpTo(code, level, level + num)));
    levels[code] = level + num;
    return { clientCost, ...learned(player) };
  },

  /** Resets all skills of a profession and refunds their cost. */
  ResetGuildSkill({ professionType = 0 }, { player, world }) {
    ownGuildOf(player, world);
    const { levels } = guildSkills(player);
    const own = Object.entries(levels).filter(([code]) => Math.floor(Number(code) / guildSkillCode(1, 0)) === professionType);
    if (!own.length) refuse(ErrorCode.Missing);
    const returned = mergeAmounts(own.flatMap(([code, level]) => costsUpTo(Number(code), 0, level)));
    const settled = settle(player, constant<Triple[]>("GuildSkillResetCosts"), returned);
    for (const [code] of own) delete levels[Number(code)];
    return { ...settled, ...learned(player) };
  },
});
