import { type GuildEvent, GuildModule } from "@/module/guild/GuildModule";
import { GuildModuleEventType as Event } from "@/module/guild/GuildModuleEventType";
import type { GuildSkill_GameDef_S2C } from "../proto/GameDefProto";
import * as GuildSkillProto from "../proto/GuildSkillProto";
import { proxy } from "../proxy";

const learned = (event: GuildEvent) => (reply: { skillList?: Iterable<GuildSkill_GameDef_S2C> }): void => {
  GuildModule.Ins.skillList = reply.skillList ?? [];
  GuildModule.Ins.dispatchEvent(event);
};

export class GuildSkillProxy extends proxy("GuildSkill", GuildSkillProto, {
  GetGuildSkillInfoRResponse: learned(Event.GetGuildSkillInfoRResponse),
  LearnGuildSkillRResponse: learned(Event.LearnGuildSkillRResponse),
  ResetGuildSkillRResponse: learned(Event.ResetGuildSkillRResponse),
}) {}
