import { WebSocket } from "ws";
import { ConfigParser } from "@/config/parser/ConfigParser";
import { PreloadConfigParser } from "@/config/parser/PreloadConfigParser";
import { agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Phase, Stage } from "@/engine/Stage";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { loadTables } from "@/module/login/loadTables";
import { Main } from "@/module/login/Main";
import { files } from "@/platform/files";
import { host } from "@/platform/host";
import { http } from "@/platform/http";
import { sockets } from "@/platform/sockets";
import { start } from "@/game";
import "@/screens";
import type { GameServer } from "../../server";
import { browse } from "./browse";
import { readPacked } from "./packedFiles";

/** Reads a packed asset or a URL. */
export async function readAsset(address: string): Promise<Uint8Array> {
  if (!/^https?:/.test(address)) return readPacked(address);
  const reply = await fetch(address);
  if (!reply.ok) throw new Error(`${address}: ${reply.status}`);
  return new Uint8Array(await reply.arrayBuffer());
}

/** Starts the whole client against a server, without a screen. `account` is known to the device already. */
export function startClient(server: GameServer, account?: string): void {
  useServer(server);
  if (account) agentPorts.addAccountRecord(account);
  Main.boot();
}

/** Loads all tables and starts the timers, without login or server. */
export async function startTables(): Promise<void> {
  files.use({ read: readAsset, url: (address) => address });
  Stage.Ins.on(Phase.Update, (dt) => UpdateMgr.Ins.onUpdate(dt));
  Stage.Ins.on(Phase.LateUpdate, (dt) => UpdateMgr.Ins.onLateUpdate(dt));
  void TimeMgr.Ins;
  let left = 2;
  loadTables("login/config/trunk/preload_config", new PreloadConfigParser(), () => void left--);
  loadTables(ResPathUtils.getConfigPath("trunk/config"), new ConfigParser(), () => void left--);
  await until(() => !left);
}

/** Connects the client's files, requests and sockets to a server. */
export function useServer(server: GameServer): void {
  files.use({ read: readAsset, url: (address) => address });
  http.use(browse());
  sockets.use((address, handlers) => {
    const socket = new WebSocket(address);
    socket.binaryType = "nodebuffer";
    socket.on("open", () => handlers.open());
    socket.on("message", (data: Buffer) => handlers.message(new Uint8Array(data)));
    socket.on("close", (code, reason) => handlers.close(code, String(reason)));
    socket.on("error", (error) => handlers.error(error.message));
    return { send: (bytes) => socket.send(bytes), close: () => socket.close() };
  });
  host.use({
    agent: server.agent,
    loadMain: (done) => {
      start();
      done();
    },
  });
}

/** Runs frames until a condition holds. Fails after a number of seconds, enough for a busy machine. */
export async function until(holds: () => unknown, seconds = 60): Promise<void> {
  const end = Date.now() + seconds * 1000;
  for (let value = holds(); !value; value = holds()) {
    if (Date.now() > end) throw new Error(`never came true, is still ${value}: ${holds}`);
    Stage.Ins.step(1 / 30);
    await new Promise((next) => setTimeout(next, 1));
  }
}

/** Runs frames until a screen is visible. */
export const onScreen = (screen: Parameters<UIMgr["isOpenAndShowed"]>[0]): Promise<void> => until(() => UIMgr.Ins.isOpenAndShowed(screen));
