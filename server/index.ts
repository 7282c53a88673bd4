import { createServer, type RequestListener, type Server } from "node:http";
import type { AddressInfo, Socket } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type WebSocket, WebSocketServer } from "ws";
import { type IServerData, ServerHealth } from "@/core/agent/ServerData";
import type { LaunchRecord } from "@/platform/host";
import { numR } from "../tools/version";
import { shareLink } from "./families/hangUpSystem";
import type { Family } from "./Family";
import { Session } from "./Session";
import { configVersion } from "./tables";
import { answerAccount } from "./web/account";
import { Browser } from "./web/Browser";
import { outsidePage, outsidePages } from "./web/outside";
import { bindByPlatform, sendCode } from "./web/phones";
import { savePhoto } from "./web/photos";
import { platformScript } from "./web/platform";
import { questionnairePage, questionsFor, takeAnswers } from "./web/questionnaire";
import { sendPacked, staticPages } from "./web/staticPages";
import { checkWords, translate } from "./web/words";
import { workAhead } from "./workAhead";
import { World } from "./World";

const files = import.meta.glob<Family | undefined>("./families/*.ts", { eager: true, import: "default" });
const families = Object.values(files).filter((family) => !!family);

/** Bytes of a client's message. */
const MAX_MESSAGE = 32 << 10;

/** The packed assets and tables. */
const packed = staticPages("build");

export interface ServerOptions {
  /** A free one unless given. */
  port?: number;
  /** Where the accounts are kept; nowhere unless given. */
  folder?: string;
  /** It starts on the next such one, Monday 1, or so many hours after its midnight. */
  weekday?: number;
  hours?: number;
  /** Serves the client's page and code. */
  pages?: (http: Server) => Promise<RequestListener>;
}

export interface GameServer {
  readonly url: string;
  readonly world: World;
  /** What a page of this server launches the client with. */
  readonly agent: LaunchRecord;
  /** The links that stand now. */
  readonly sessions: ReadonlySet<Session>;
  /** A client has a link to the login server or the game server. */
  join(link: WebSocket): void;
  close(): Promise<void>;
}

/** The account server, the login server and the game server in one, on this machine alone. */
export async function startServer({ port = 0, folder, weekday, hours, pages }: ServerOptions = {}): Promise<GameServer> {
  const world = new World(folder, weekday, hours);
  const home = folder ?? join(tmpdir(), `game-${process.pid}`);
  const photos = staticPages(join(home, "photos"), "/photos");
  const sessions = new Set<Session>();
  const answer: RequestListener = (request, response) => {
    const { pathname, searchParams } = new URL(`http://localhost${request.url}`);
    const browser = new Browser(world, request.headers.cookie);
    const send = (type: string, text: string): void => {
      void sendPacked(request, response.setHeader("content-type", type), Buffer.from(text));
    };
    const json = (answer: unknown): void => {
      response.statusCode = answer === undefined ? 400 : 200;
      const text = JSON.stringify(answer ?? {});
      world.whenSaved(() => send("application/json", text));
    };
    const say = (isDone: boolean): void => world.whenSaved(() => response.writeHead(isDone ? 200 : 400).end());
    if (pathname === "/agent.js") {
      send("text/javascript", `window.agent = ${JSON.stringify(agent)};\n${platformScript()}`);
    } else if (pathname === "/photo" && request.method === "POST") {
      savePhoto(home, request).then(
        (path) => response.writeHead(path ? 200 : 400).end(path),
        (error: unknown) => {
          world.report("server", error);
          response.writeHead(500).end();
        },
      );
    } else if (pathname.startsWith("/photos/")) photos(request, response);
    else if (pathname === "/sms" && request.method === "POST") {
      const code = sendCode(world, searchParams.get("phone") ?? "");
      response.writeHead(code ? 200 : 400).end(code);
    } else if (pathname === "/binding" && request.method === "POST") {
      const [phone, code] = ["phone", "code"].map((name) => searchParams.get(name) ?? "");
      const player = browser.ownPlayer(searchParams.get("player"));
      say(!!player && bindByPlatform(world, player, phone!, code!));
    } else if (pathname === "/shared" && request.method === "POST") {
      const player = browser.ownPlayer(searchParams.get("friendId"));
      if (player) shareLink(world, player);
      say(!!player);
    } else if (pathname === "/questionnaire/") send("text/html", questionnairePage);
    else if (pathname.startsWith("/questionnaire/")) {
      const player = browser.ownPlayer(searchParams.get("player"));
      const id = Number(searchParams.get("id"));
      if (!player) json(undefined);
      else if (request.method !== "POST") json(questionsFor(world, player, id));
      else json(takeAnswers(world, player, id, searchParams.getAll("answer").map(Number)) || undefined);
    } else if (pathname === "/words") response.end(checkWords(searchParams.get("f") ?? ""));
    else if (pathname === "/translation") response.end(translate(searchParams.get("text") ?? "", searchParams.get("to") ?? ""));
    else if (outsidePage(pathname)) send("text/html", outsidePage(pathname)!);
    else if (pathname.startsWith("/assets/")) packed(request, response);
    else if (!/^\/(get_gameInfoApi|account|game_api|remote\/.*)$/.test(pathname)) page(request, response);
    else if (!world.reaches()) request.destroy();
    else if (pathname === "/get_gameInfoApi") json({ data: remoteConfig(url, !!folder && hasBeenPlayed(world)) });
    else if (pathname.startsWith("/remote/")) packed(request, response);
    else {
      const reply = answerAccount(world, Object.fromEntries(searchParams), browser);
      if (browser.cookie) response.setHeader("set-cookie", browser.cookie);
      json(reply);
    }
  };
  const http = createServer((request, response) => {
    try {
      answer(request, response);
    } catch (error) {
      world.report("server", error);
      response.writeHead(500).end();
    }
  });
  /** With those of the page's own, which no server ends by itself. */
  const connections = new Set<Socket>();
  http.on("connection", (socket) => connections.add(socket.once("close", () => connections.delete(socket))));
  const page = (await pages?.(http)) ?? ((_request, response) => void response.writeHead(404).end());
  await new Promise<void>((done, failed) => http.once("error", failed).listen(port, "127.0.0.1", done));
  const url = `http://127.0.0.1:${(http.address() as AddressInfo).port}`;
  world.photoHost = `${url}/photos/`;
  world.pageHost = `${url}/pages/`;
  world.open(serverRecords(url.replace("http", "ws"), world.openDt));
  const calendar = setInterval(() => world.checkTime(), 1000);
  const rest = folder ? workAhead(world) : undefined;

  const connect = (link: WebSocket): void => {
    const session = new Session(world, link, families);
    sessions.add(session);
    link.on("close", () => sessions.delete(session));
  };
  // Who sends much lets others have their turn.
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_MESSAGE, allowSynchronousEvents: false });
  http.on("upgrade", (request, socket, head) => {
    if (!/^\/(login|game)$/.test(request.url!)) return; // The page's own.
    if (!world.reaches()) return void socket.destroy();
    sockets.handleUpgrade(request, socket, head, connect);
  });

  const agent: LaunchRecord = {
    HttpSerever: `${url}/game_api`,
    AgentCode: "local",
    zone: "CN",
    numR,
    baoNum: "1",
    RemoteResHost: `${url}/remote`,
    gameConfig: { CloseAutoLogin: 1 },
    get pages() {
      return outsidePages(url, this.zone);
    },
    ...world.settings,
  };
  return {
    url,
    world,
    agent,
    sessions,
    join: connect,
    async close() {
      clearInterval(calendar);
      rest?.();
      for (const session of sessions) session.leave();
      world.finish();
      for (const socket of connections) socket.destroy();
      await new Promise((done) => http.close(done));
    },
  };
}

/** Announcements open by themselves only where somebody comes back to. */
function remoteConfig(url: string, announces: boolean): Record<string, string> {
  const switches = {
    AdvFunction: 1,
    BindPhoneKefu: "1002024",
    ChatDetect: btoa(`${url}/words?`),
    CloseAnnouncement: announces ? 1 : 2,
    CloseAutoLogin: 1,
    CommunityWelfareEntrance: 1,
    CommunityWelfareSharePolitely: 1,
    Coupon: 1,
    /** The game that comes before the login: "watermelon", "chess" or "towerGame". */
    FakeGame: "",
    H5GuideInstall: 1,
    KefuInfo0: "(020)8100-2024,help@dogheroes.example",
    KefuInfoSwitch: 1,
    LiveSteam: 1,
    LogOpen: 0,
    /** Only an empty text hides the games' button. */
    MinGame: 0,
    NationalFlagSelection: 1,
    OpenFriendZone: 1,
    OpenQuestionnaire: 1,
    SwitchAccount: 1,
  };
  return {
    gameConfig: Buffer.from(JSON.stringify(Object.entries(switches).map((one) => one.join(":")))).toString("base64"),
    numR,
    configNum: String(configVersion()),
    http_server: `${url}/account`,
    http_server_backup: `${url}/account`,
    res_host: `${url}/remote`,
  };
}

const hasBeenPlayed = ({ accounts }: World): boolean =>
  Object.values(accounts).some(({ players }) => Object.values(players).some(({ createDt, offlineDt }) => offlineDt > createDt));

/** The last one is young. */
function serverRecords(url: string, openDt: number): IServerData[] {
  const names = ["汪汪草原", "骨头山谷", "月光森林"];
  return names.map((name, i) => ({
    s_id: i + 1,
    area: i + 1,
    s_name: name,
    sChineseName_Alias: name,
    list_name: "1-10区",
    s_Allnum: names.length,
    ...(i === names.length - 1 ? { s_healthStatus: ServerHealth.New, openTime: openDt } : { s_healthStatus: ServerHealth.Smooth }),
    address: `${url}/login`,
  }));
}
