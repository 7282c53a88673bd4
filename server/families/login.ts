import { randomBytes } from "node:crypto";
import { ServerHealth } from "@/core/agent/ServerData";
import * as LoginProto from "@/proxy/proto/LoginProto";
import { startReturn } from "../activity/returns";
import { change } from "../attempt";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";

export default family("Login", null, LoginProto, {
  Login({ username = "", token, clientPasswd, unitServerId = 0 }, { world }) {
    const account = world.accounts[username];
    if (!account?.token || account.token !== token || clientPasswd !== world.settings.clientPasswd) return refuse(ErrorCode.NoSession);
    const server = world.servers.find(({ s_id }) => s_id === unitServerId) ?? refuse(ErrorCode.Missing);
    const newRole = !account.players[unitServerId];
    if (server.s_healthStatus === ServerHealth.Maintained) refuse(ErrorCode.Maintained);
    if ((server.openTime ?? 0) > world.now) refuse(ErrorCode.NotOpen);
    if (server.s_healthStatus === ServerHealth.Full && newRole) refuse(ErrorCode.Full);

    const player = account.players[unitServerId] ?? world.addPlayer(username, unitServerId);
    // Who moves here from another server is welcomed like a player who comes back.
    const paidBefore = account.moves?.[unitServerId];
    if (newRole && paidBefore !== undefined) startReturn(player, world.now, paidBefore);
    change(account, { recent: [unitServerId, ...account.recent.filter((id) => id !== unitServerId)] });
    const sessionkey = randomBytes(16).toString("hex");
    // Earlier keys that weren't used become invalid.
    for (const [key, keyPlayer] of world.sessionKeys) if (keyPlayer === player) world.sessionKeys.delete(key);
    world.sessionKeys.set(sessionkey, player);
    const { playerId, name, createDt } = player;
    return { role: { playerId, name, createDt, sessionkey, gameServer: server.address.replace("/login", "/game") }, newRole };
  },
});
