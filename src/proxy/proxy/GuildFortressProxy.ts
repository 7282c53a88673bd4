import { proxy } from "../proxy";

export class GuildFortressProxy extends proxy("GuildFortress", {}) {}
