import { proxy } from "../proxy";

export class GuildWarProxy extends proxy("GuildWar", {}) {}
