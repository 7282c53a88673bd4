import { proxy } from "../proxy";

export class GuildTranscriptProxy extends proxy("GuildTranscript", {}) {}
