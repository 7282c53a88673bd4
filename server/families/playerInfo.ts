import type { Fill } from "@/extension/socket/fields";
import { type GetPlayerInfoR_PlayerInfo_S2C, PlayerInfoProto } from "@/proxy/proto/PlayerInfoProto";
import { family } from "../Family";
import type { PlayerState } from "../PlayerState";

export function playerInfoReply(player: PlayerState): Fill<GetPlayerInfoR_PlayerInfo_S2C> {
  const { playerId, name, level, exp, fightCap, createDt, avatar, frame, money } = player;
  const codes = Math.max(0, ...Object.keys(money).map(Number));
  return {
    info: { playerId, name, level, exp, fightCap, createDt, avatar, frame },
    playerMoney: { money: Array.from({ length: codes }, (_, index) => money[index + 1] ?? 0) },
  };
}

export default family("PlayerInfo", PlayerInfoProto, {
  GetPlayerInfo: (_message, { player }) => playerInfoReply(player!),
});
