import * as GuildProto from "@/proxy/proto/GuildProto";
import { family } from "../Family";
import { guildDetail, membership } from "../guilds";

export default family("Guild", null, GuildProto, {
  GetPlayerGuild(_message, { player, world }) {
    const guild = guildDetail(player, world);
    return { playerGuild: membership(player), detail: guild && { guild } };
  },
});
