import { randomBytes, scryptSync } from "node:crypto";
import { md5 } from "js-md5";
import { LoginAnswer } from "@/core/agent/errors";
import type { IServerData } from "@/core/agent/ServerData";
import { signingText } from "@/core/http/signingText";
import type { Account } from "../Accounts";
import { change } from "../attempt";
import { Refusal } from "../errors";
import { powerOf } from "../hero/heroes";
import { languageOf } from "../languages";
import { createOrder, deliver, goodsFor } from "../payment/orders";
import type { Player } from "../Player";
import { profile } from "../profile";
import type { World } from "../World";
import { announcement } from "./announcements";
import { Browser } from "./Browser";
import { INVALID_CODE, redeemCode } from "./codes";
import { checkCode } from "./phones";

type Params = Record<string, string>;

const SUCCESS = 1;
const FAILURE = 0;
/** Number of complaints kept. */
const COMPLAINTS = 100;

/** Salted with the account's name; cheap enough for thousands of logins in a test. */
export const passwordHash = (username: string, password: string): string => scryptSync(password, username, 16, { N: 1024 }).toString("hex");

/** The account server's actions by name: what the client asks over HTTP. */
const actions: Record<string, (world: World, params: Params, browser: Browser) => unknown> = {
  /** Here 0 is a success, and 1 a refusal. */
  register(world, { username = "", password = "" }) {
    if (!username || !password) return { success: 1, msg: "账号或密码为空" };
    if (username in world.accounts) return { success: 1, msg: "账号已存在" };
    createAccount(world, username, password);
    return { success: 0 };
  },

  login(world, { username = "", password = "", token, language }, browser) {
    if (!username) return { status: LoginAnswer.Refused, msg: "账号或密码为空" };
    // An unknown name with a token comes from a platform, or from a device whose account this server has lost.
    const account = world.accounts[username] ?? (token ? createAccount(world, username, password) : undefined);
    if (!account) return { status: LoginAnswer.NoAccount, msg: "账号不存在" };
    const isKnown = !!token && token === account.token;
    if (!isKnown && account.password !== passwordHash(username, password)) return { status: LoginAnswer.Refused, msg: "账号或密码错误" };
    // All devices share one token, so a new login doesn't end the others.
    change(account, { token: account.token || randomBytes(16).toString("hex"), language });
    browser.addLogin(account);
    const { openTime = 0 } = world.servers.find(({ s_id }) => s_id === account.recent[0]) ?? world.servers.at(-1)!;
    const { now: time } = world;
    return { status: LoginAnswer.Welcome, token: account.token, channel: "local", time, ...(openTime > time && { openTime }) };
  },

  get_AllServerList: (world, { username = "" }) => serverList(world, username),

  get_player_server(world, { username = "" }) {
    const servers = serverList(world, username);
    const recent = world.accounts[username]?.recent ?? [];
    return { svrListT: recent.flatMap((id) => servers.find((server) => server.s_id === id) ?? []) };
  },

  set_switchServer: () => ({}),

  /** A player reports another one's message. */
  set_reportMsgApi(world, { report_id, from_id, from_content }) {
    const complaint = `${report_id} on ${from_id}: ${JSON.stringify(from_content)}`;
    world.complaints = [...world.complaints, complaint].slice(-COMPLAINTS);
    return { status: "ok" };
  },

  pay_goods_list(world, { playerId }) {
    return goodsFor(world.playerOf(Number(playerId)), world);
  },

  pay_order(world, { goodsId, playerId, ext }, browser) {
    const player = browser.ownPlayer(playerId);
    const orderId = player && createOrder(world, player, Number(goodsId), ext);
    return orderId ? { status: "ok", data: { order_id: orderId, order_time: world.now, ext: "", prepare_id: "" } } : { status: "fail" };
  },

  test_pay: (world, { order_id = "" }) => ({ status: deliver(world, order_id) ? "ok" : "fail" }),

  bind_phone(world, { playerId, phone = "", code = "" }, browser) {
    const player = browser.ownPlayer(playerId);
    return { status: player && checkCode(world, player, phone, code) ? "ok" : "fail" };
  },

  get_code(world, { player_id, area, code_id = "" }, browser) {
    const player = browser.ownPlayer(player_id);
    return { success: player?.serverId === Number(area) ? redeemCode(world, player, code_id) : INVALID_CODE };
  },

  node_record: () => ({}),

  error_record(world, { role_id = "0", version = "", message, details }) {
    world.report("client", `player ${role_id}, version ${version}: ${message}\n${details}`);
    return {};
  },

  recordAdsApi: () => ({}),

  get_yyNoticeApi: (_world, { language }) => announcement("channel", languageOf(language)),

  get_gameVerNoticeApi: (_world, { language }) => announcement("game", languageOf(language)),

  game_notice: ({ notice }) => (notice ? { status: SUCCESS, notice } : { status: FAILURE }),
};

const UNSIGNED = ["register"];

/** Answers an account-server request. Returns undefined for an unknown action or a wrong signature. */
export function answerAccount(world: World, { sign, ...params }: Params, browser = new Browser(world)): unknown {
  const action = params.action ?? "";
  if (!Object.hasOwn(actions, action)) return undefined;
  if (!UNSIGNED.includes(action) && sign !== md5(signingText(Object.entries(params)) + world.settings.signKey)) return undefined;
  try {
    return actions[action]!(world, params, browser);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return { status: "fail" };
  } finally {
    world.save();
  }
}

function createAccount(world: World, username: string, password: string): Account {
  return world.addAccount(username, { password: passwordHash(username, password), players: {}, recent: [] });
}

function serverList(world: World, username: string): IServerData[] {
  const players = world.accounts[username]?.players ?? {};
  return world.servers.map((server) => {
    const player = players[server.s_id];
    return player ? { ...server, playerList: summary(player) } : server;
  });
}

function summary(player: Player): IServerData["playerList"] {
  return { head: profile(player).avatar, lev: player.holdings.level, name: player.name, power: powerOf(player) };
}
