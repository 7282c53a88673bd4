import { createServer, type RequestListener, type Server } from "node:http";
import type { AddressInfo, Socket } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type WebSocket, WebSocketServer } from "ws";
import { type IServerData, ServerHealth } from "@/core/agent/ServerData";
import type { LaunchRecord } from "@/platform/host";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { numR } from "../tools/version";
import type { Family } from "./Family";
import { losesAnswer } from "./faults";
import { isUnlocked } from "./features";
import { areSeasonsOpen } from "./modes/periods";
import { Session } from "./Session";
import { configVersion } from "./tables";
import { webHandler } from "./web/answers";
import { outsidePages } from "./web/outside";
import { updatePhotoAddresses } from "./web/photos";
import { workAhead } from "./workAhead";
import { World } from "./World";

const files = import.meta.glob<Family | undefined>("./families/*.ts", { eager: true, import: "default" });
const families = Object.values(files).filter((family) => !!family);

/** Most bytes in a client's message. */
const MAX_MESSAGE = 32 << 10;

export interface ServerOptions {
  /** By default a free one. */
  port?: number;
  /** Where the game is saved; by default it isn't. */
  folder?: string;
  /** Starts the clock at this weekday (Monday is 1), so many hours after midnight. */
  weekday?: number;
  hours?: number;
  /** Picks a day within both seasons, ranked and tournament. */
  inSeason?: boolean;
  /** Serves the client's page and code. */
  pages?: (http: Server) => Promise<RequestListener>;
}

export interface GameServer {
  readonly url: string;
  readonly world: World;
  /** Launch parameters for this server's pages. */
  readonly agent: LaunchRecord;
  /** Open connections. */
  readonly sessions: ReadonlySet<Session>;
  /** Connects a client to the login or game server. */
  join(link: WebSocket): void;
  close(): Promise<void>;
}

/** Runs the account, login and game servers in one, for this machine only. */
export async function startServer({ port = 0, folder, weekday, hours, inSeason, pages }: ServerOptions = {}): Promise<GameServer> {
  const world = new World(folder, { weekday, hours, isSuitable: inSeason ? areSeasonsOpen : undefined });
  const sessions = new Set<Session>();
  const http = createServer();
  /** With those that `http.close` doesn't end, such as the page's websocket. */
  const connections = new Set<Socket>();
  http.on("connection", (socket) => connections.add(socket.once("close", () => connections.delete(socket))));
  const notFound: RequestListener = (_request, response) => void response.writeHead(404).end();
  const page = (await pages?.(http)) ?? notFound;
  await new Promise<void>((done, failed) => http.once("error", failed).listen(port, "127.0.0.1", done));
  const url = new URL(`http://127.0.0.1:${(http.address() as AddressInfo).port}`).origin;
  world.photoHost = `${url}/photos/`;
  world.pageHost = `${url}/pages/`;
  updatePhotoAddresses(world);
  world.open(serverRecords(url.replace("http", "ws"), world.openDt));
  const calendar = setInterval(() => world.catchErrors(() => world.checkTime()), 1000);
  const stopWorkAhead = folder ? workAhead(world) : undefined;

  const connect = (link: WebSocket): void => {
    const session = new Session(world, link, families);
    sessions.add(session);
    link.on("close", () => sessions.delete(session));
  };
  // Without synchronous events, other clients needn't wait for all of one's messages.
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_MESSAGE, allowSynchronousEvents: false });
  http.on("upgrade", (request, socket, head) => {
    socket.on("error", () => {}); // Aborted connections need nothing.
    if (!/^\/(login|game)$/.test(request.url!)) {
      // The page's own websocket, or an unknown one, which would stay open without a listener.
      socket.on("end", () => socket.end()).resume();
    } else if (losesAnswer(world.faults)) socket.destroy();
    else sockets.handleUpgrade(request, socket, head, connect);
  });

  const agent: LaunchRecord = {
    HttpSerever: `${url}/game_api`,
    AgentCode: "local",
    get zone() {
      return world.zone;
    },
    set zone(zone) {
      world.zone = zone;
    },
    numR,
    baoNum: "1",
    RemoteResHost: `${url}/remote`,
    gameConfig: { CloseAutoLogin: 1 },
    get pages() {
      return outsidePages(url, this.zone);
    },
    ...world.settings,
  };
  const photoFolder = folder ?? join(tmpdir(), `game-${process.pid}`);
  const config = (): object => remoteConfig(url, !!folder && hasBeenPlayed(world));
  http.on("request", webHandler({ world, url, agent, photoFolder, config, page }));
  return {
    url,
    world,
    agent,
    sessions,
    join: connect,
    async close() {
      clearInterval(calendar);
      stopWorkAhead?.();
      for (const session of sessions) session.leave();
      world.saveNow();
      for (const socket of connections) socket.destroy();
      await new Promise((done) => http.close(done));
    },
  };
}

/** Announcements open by themselves only in a game played before. */
function remoteConfig(url: string, showsAnnouncements: boolean): Record<string, string> {
  const switches = {
    AdvFunction: 1,
    BindPhoneKefu: "1002024",
    ChatDetect: btoa(`${url}/words?`),
    /** Despite its name, 1 opens them. */
    CloseAnnouncement: showsAnnouncements ? 1 : 2,
    CloseAutoLogin: 1,
    CommunityWelfareEntrance: 1,
    CommunityWelfareSharePolitely: 1,
    Coupon: 1,
    /** The mini-game before the login: "watermelon", "chess" or "towerGame". */
    FakeGame: "",
    H5GuideInstall: 1,
    KefuInfo0: "(020)8100-2024,help@dogheroes.example",
    KefuInfoSwitch: 1,
    LiveSteam: 1,
    LogOpen: 0,
    /** Only an empty text hides the mini-games' button. */
    MinGame: 0,
    NationalFlagSelection: 1,
    OpenFriendZone: 1,
    OpenQuestionnaire: 1,
    SwitchAccount: 1,
  };
  const lines = Object.entries(switches).map(([name, value]) => `${name}:${value}`);
  return {
    gameConfig: Buffer.from(JSON.stringify(lines)).toString("base64"),
    numR,
    configNum: String(configVersion()),
    http_server: `${url}/account`,
    http_server_backup: `${url}/account`,
    res_host: `${url}/remote`,
  };
}

/** Whether some player has unlocked the announcements, and has left the game at least once. */
function hasBeenPlayed(world: World): boolean {
  return world.realPlayers.some((player) => player.offlineDt > player.createDt && isUnlocked(Feature.Notice, player, world));
}

/** The game servers; the last one is new. */
function serverRecords(url: string, openDt: number): IServerData[] {
  const names = ["汪汪草原", "骨头山谷", "月光森林"];
  return names.map((name, index) => ({
    s_id: index + 1,
    area: index + 1,
    s_name: name,
    sChineseName_Alias: name,
    list_name: "1-10区",
    s_Allnum: names.length,
    ...(index === names.length - 1 ? { s_healthStatus: ServerHealth.New, openTime: openDt } : { s_healthStatus: ServerHealth.Smooth }),
    address: `${url}/login`,
  }));
}
