import type { Fill } from "@/extension/socket/fields";
import type { GuildSkill_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { Player } from "../Player";
import { records } from "../records";

/** Levels by code. Players keep them when they leave a guild. */
export const guildSkills = records("GuildSkill", () => ({ levels: {} as Record<number, number> }));

export const guildSkillList = (player: Player): Fill<GuildSkill_GameDef_S2C>[] =>
  Object.entries(guildSkills(player).levels).map(([code, level]) => ({ code: Number(code), level }));
