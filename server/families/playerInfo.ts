import { PlayerMoney_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { GetPlayerInfoR_PlayerInfo_S2C, PlayerInfo_PlayerInfo_S2C, PlayerInfoProto } from "@/proxy/proto/PlayerInfoProto";
import { family } from "../Family";
import type { PlayerState } from "../PlayerState";

export function playerInfoReply({ playerId, name, level, exp, fightCap, createDt, avatar, frame }: PlayerState): GetPlayerInfoR_PlayerInfo_S2C {
  const info = Object.assign(new PlayerInfo_PlayerInfo_S2C(), { playerId, name, level, exp, fightCap, createDt, avatar, frame });
  return Object.assign(new GetPlayerInfoR_PlayerInfo_S2C(), { info, playerMoney: new PlayerMoney_GameDef_S2C() });
}

export default family("PlayerInfo", PlayerInfoProto, {
  GetPlayerInfo: (_message, { player }) => playerInfoReply(player!),
});
