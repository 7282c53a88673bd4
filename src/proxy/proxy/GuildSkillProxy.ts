import type { EventArgs } from "@/extension/eventListener/Listener";
import type { Answer } from "@/module/common/entites/EntityDataParser";
import { type GuildEvent, GuildModule } from "@/module/guild/GuildModule";
import { GuildModuleEventType as Event } from "@/module/guild/GuildModuleEventType";
import type { GuildSkill_GameDef_S2C } from "../proto/GameDefProto";
import * as GuildSkillProto from "../proto/GuildSkillProto";
import { answer, proxy } from "../proxy";

const learned = (event: GuildEvent) => (reply: Answer & { skillList?: Iterable<GuildSkill_GameDef_S2C> }, args: EventArgs): void => {
  GuildModule.Ins.skillList = reply.skillList ?? [];
  answer(reply, args);
  GuildModule.Ins.dispatchEvent(event);
};

export class GuildSkillProxy extends proxy("GuildSkill", GuildSkillProto, {
  GetGuildSkillInfoRResponse: learned(Event.GetGuildSkillInfoRResponse),
  LearnGuildSkillRResponse: learned(Event.LearnGuildSkillRResponse),
  ResetGuildSkillRResponse: learned(Event.ResetGuildSkillRResponse),
}) {}
