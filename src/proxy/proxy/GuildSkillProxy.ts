import { proxy } from "../proxy";

export class GuildSkillProxy extends proxy("GuildSkill", {}) {}
