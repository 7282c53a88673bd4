import type { Asked } from "@/extension/socket/Asked";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "@/proxy/proto/GameDefProto";
import type { EGuildOperationType_Guild_Enum as Deed } from "@/proxy/proto/GuildProto";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";

/** Does something to a player, or to a guild that is given, too: then it's told of the guild. */
export function operate(operationType: Deed, id = 0, guild?: Guild): Asked {
  const request = { id, operationType };
  return GuildProxy.Ins.GuildOperationRequest(request, [request, guild]);
}
