import { GuildModule } from "@/module/guild/GuildModule";
import { type GuildEvent, GuildModuleEventType as Event } from "@/module/guild/GuildModuleEventType";
import type { GuildSkill_GameDef_S2C } from "../proto/GameDefProto";
import * as GuildSkillProto from "../proto/GuildSkillProto";
import { proxy } from "../proxy";

const updateSkills = (event: GuildEvent) => (reply: { skillList?: Iterable<GuildSkill_GameDef_S2C> }): void => {
  GuildModule.Ins.skillList = reply.skillList ?? [];
  GuildModule.Ins.dispatchEvent(event);
};

export class GuildSkillProxy extends proxy("GuildSkill", GuildSkillProto, {
  GetGuildSkillInfoRResponse: updateSkills(Event.GetGuildSkillInfoRResponse),
  LearnGuildSkillRResponse: updateSkills(Event.LearnGuildSkillRResponse),
  ResetGuildSkillRResponse: updateSkills(Event.ResetGuildSkillRResponse),
}) {}
