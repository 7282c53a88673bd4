import { randomBytes } from "node:crypto";
import { md5 } from "js-md5";
import type { IServerData } from "@/core/agent/ServerData";
import { signingText } from "@/core/http/signingText";
import type { World } from "./World";

type Params = Record<string, string>;

/** The account server's actions by name: what the client asks over HTTP. */
const actions: Record<string, (world: World, params: Params) => unknown> = {
  register(world, { username = "" }) {
    if (world.accounts[username]) return { success: 1, msg: "账号已存在" };
    world.accounts[username] = { players: {}, recent: [] };
    return { success: 0 };
  },

  login(world, { username = "" }) {
    // A stored account outlives the server's own records.
    const account = (world.accounts[username] ??= { players: {}, recent: [] });
    account.token = randomBytes(16).toString("hex");
    return { status: 1, token: account.token, channel: "local" };
  },

  get_AllServerList: (world, { username = "" }) => serverList(world, username),

  get_player_server(world, { username = "" }) {
    const servers = serverList(world, username);
    return { svrListT: (world.accounts[username]?.recent ?? []).map((id) => servers.find((server) => server.s_id === id)) };
  },

  set_switchServer: () => ({}),

  pay_goods_list: () => [],

  game_notice: (world) => ({ status: world.faults.maintenance ? 1 : 0, notice: world.faults.maintenance }),
};

const UNSIGNED = ["register"];

/** Answers an account-server request; nothing for an unknown action or a wrong signature. */
export function answerAccount(world: World, { sign, ...params }: Params): unknown {
  const action = params.action ?? "";
  if (!Object.hasOwn(actions, action)) return undefined;
  if (!UNSIGNED.includes(action) && sign !== md5(signingText(Object.entries(params)) + world.settings.signKey)) return undefined;
  const answer = actions[action]!(world, params);
  world.save();
  return answer;
}

function serverList(world: World, username: string): IServerData[] {
  const players = world.accounts[username]?.players ?? {};
  return world.servers.map((server) => {
    const player = players[server.s_id];
    return player ? { ...server, playerList: { head: player.avatar, lev: player.level, name: player.name, power: player.fightCap } } : server;
  });
}
