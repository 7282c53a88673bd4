import { GuildModule } from "@/module/guild/GuildModule";
import * as GuildProto from "../proto/GuildProto";
import { proxy } from "../proxy";

export class GuildProxy extends proxy("Guild", GuildProto, {
  GetPlayerGuildRResponse({ detail }) {
    GuildModule.Ins.guildInfo = detail?.guild;
  },
}) {}
