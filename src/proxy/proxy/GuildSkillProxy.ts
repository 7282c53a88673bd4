import { GuildModule } from "@/module/guild/GuildModule";
import { type GuildEvent, GuildModuleEventType as Event } from "@/module/guild/GuildModuleEventType";
import type { GuildSkill_GameDef_S2C } from "../proto/GameDefProto";
import * as GuildSkillProto from "../proto/GuildSkillProto";
import { proxy } from "../proxy";

/** Returns a handler that updates the skills, or asks for them if the reply lacks them, and raises an event. */
const updateSkills = (event: GuildEvent) => (reply: { skillList?: Iterable<GuildSkill_GameDef_S2C> }): void => {
  if (reply.skillList) GuildModule.Ins.skillList = reply.skillList;
  else GuildSkillProxy.Ins.GetGuildSkillInfoRequest();
  GuildModule.Ins.dispatchEvent(event);
};

export class GuildSkillProxy extends proxy("GuildSkill", GuildSkillProto, {
  GetGuildSkillInfoRResponse({ skillList }) {
    GuildModule.Ins.skillList = skillList ?? [];
    GuildModule.Ins.dispatchEvent(Event.GetGuildSkillInfoRResponse);
  },
  LearnGuildSkillRResponse: updateSkills(Event.LearnGuildSkillRResponse),

  ResetGuildSkillRResponse(reply) {
    // Without a list, none may be left.
    GuildModule.Ins.skillList = [];
    updateSkills(Event.ResetGuildSkillRResponse)(reply);
  },
}) {}
