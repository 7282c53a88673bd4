import { proxy } from "../proxy";

export class GuildProxy extends proxy("Guild", {}) {}
