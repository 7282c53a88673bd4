import { canMoveTo } from "@/core/agent/ServerData";
import { recall } from "@/rules/activity/recall";
import { operations } from "../activity/operations";
import { change } from "../attempt";
import { ErrorCode, refuse } from "../errors";
import { payments } from "../payment/payments";

export default operations(recall)({
  firstData({ player, world }) {
    const { openTime = 0 } = world.servers.find(({ s_id }) => s_id === player.serverId)!;
    // The player can move to servers that opened after their own.
    return { totalMoney: payments(player, world.now).total, serverOpenDt: openTime + 1, isMoved: !!world.accountOf(player)?.moves };
  },
  /** The request with id 1 moves the player to the server `sid`. */
  operate({ data, player, world }, { id, sid }) {
    const account = world.accountOf(player)!;
    const server = world.servers.find(({ s_id }) => s_id === sid);
    if (id !== 1 || !server || account.players[server.s_id] || !canMoveTo(server, data.serverOpenDt)) return refuse(ErrorCode.BadRequest);
    change(account, { moves: { ...account.moves, [server.s_id]: data.totalMoney } });
    data.isMoved = true;
    return {};
  },
});
