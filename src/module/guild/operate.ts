import type { SentRequest } from "@/extension/socket/SentRequest";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "@/proxy/proto/GameDefProto";
import type { EGuildOperationType_Guild_Enum as Deed } from "@/proxy/proto/GuildProto";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";

/** Sends an operation on a player or a guild. `guild` is handed on to the reply's handler. */
export function operate(operationType: Deed, id = 0, guild?: Guild): SentRequest {
  const request = { id, operationType };
  return GuildProxy.Ins.GuildOperationRequest(request, [request, guild]);
}
