import { randomBytes } from "node:crypto";
import { LoginProto } from "@/proxy/proto/LoginProto";
import { SERVER_FULL } from "@/core/agent/errors";
import { family } from "../Family";
import { newPlayer } from "../PlayerState";
import { ErrorCode } from "../Session";

export default family("Login", LoginProto, {
  Login({ username = "", token, clientPasswd, unitServerId = 0 }, { world }) {
    const account = world.accounts[username];
    if (!account?.token || account.token !== token || clientPasswd !== world.settings.clientPasswd) return ErrorCode.NoSession;
    if (world.faults.full) return SERVER_FULL;
    const newRole = !account.players[unitServerId];
    const player = (account.players[unitServerId] ??= newPlayer(world.nextPlayerId(), world.now));
    account.recent = [unitServerId, ...account.recent.filter((id) => id !== unitServerId)];
    const sessionkey = randomBytes(16).toString("hex");
    world.sessions.set(sessionkey, player);
    const { address } = world.servers.find((server) => server.s_id === unitServerId)!;
    const { playerId, name, createDt } = player;
    return { role: { playerId, name, createDt, sessionkey, gameServer: address.replace("/login", "/game") }, newRole };
  },
});
