import type { IncomingMessage, RequestListener, ServerResponse } from "node:http";
import { join } from "node:path";
import type { LaunchRecord } from "@/platform/host";
import { losesAnswer } from "../faults";
import { type Language, languageOf } from "../languages";
import { shareLink } from "../modes/hangUp";
import type { Player } from "../Player";
import { configVersion, packedTables } from "../tables";
import type { World } from "../World";
import { answerAccount } from "./account";
import { Browser } from "./Browser";
import { outsidePage } from "./outside";
import { bindByPlatform, sendCode } from "./phones";
import { savePhoto } from "./photos";
import { platformScript } from "./platform";
import { questionnairePage, questionsFor, takeAnswers } from "./questionnaire";
import { KEPT_FOR_GOOD, sendPacked, staticPages } from "./staticPages";
import { checkWords, translate } from "./words";

interface Web {
  world: World;
  /** The address printed at the start. */
  url: string;
  agent: LaunchRecord;
  /** Folder of the players' pictures. */
  photoFolder: string;
  /** Returns the configuration that the client requests. */
  config: () => object;
  /** Handles all other paths. */
  page: RequestListener;
}

/** A request with its response. */
interface Exchange {
  path: string;
  params: URLSearchParams;
  browser: Browser;
  /** The player whom the request names, if the browser has logged into their account. */
  player: Player | undefined;
  request: IncomingMessage;
  response: ServerResponse;
}

/** Languages of the regions. */
const REGIONS: Readonly<Record<string, string>> = { CN: "cn", GAT: "tw" };

type Handler = (exchange: Exchange) => void | Promise<void>;

/** Paths that tests can cut off: the account server and the packed tables. */
const NETWORK = /^\/(get_gameInfoApi|account|game_api|remote\/.*)$/;

/** Returns the handler of all HTTP requests. */
export function webHandler({ world, url, agent, photoFolder, config, page }: Web): RequestListener {
  const { host, port } = new URL(url);

  const text = (type: string, textFor: (exchange: Exchange) => string | undefined): Handler => (exchange) => {
    const { request, response } = exchange;
    const text = textFor(exchange);
    response.statusCode = text === undefined ? 404 : 200;
    response.setHeader("content-type", type);
    void sendPacked(request, response, Buffer.from(text ?? ""));
  };
  /** Responds once the request's changes are saved. */
  const respond = (exchange: Exchange, { isDone, type, text }: { isDone: boolean; type: string; text: string }): void => {
    const { request, response, browser } = exchange;
    response.statusCode = isDone ? 200 : 400;
    response.setHeader("content-type", type);
    if (browser.cookie) response.setHeader("set-cookie", browser.cookie);
    world.whenSaved(() => void sendPacked(request, response, Buffer.from(text)));
  };
  const json = (valueFor: (exchange: Exchange) => unknown): Handler => (exchange) => {
    const value = valueFor(exchange);
    respond(exchange, { isDone: value !== undefined, type: "application/json", text: JSON.stringify(value ?? {}) });
  };
  /** Handles a POST that changes something. `act` returns whether it did, or a text. */
  const post = (act: (exchange: Exchange) => unknown): Handler => async (exchange) => {
    const result = exchange.request.method === "POST" && (await act(exchange));
    respond(exchange, { isDone: !!result, type: "text/plain", text: typeof result === "string" ? result : "" });
  };
  const files = (folder: string, at?: string): Handler => {
    const serveFile = staticPages(folder, at);
    return ({ request, response }) => serveFile(request, response);
  };

  const packedFile = files("build");
  /** The client asks for packed files by names that only the copies of a release have. */
  const assets: Handler = (exchange) => {
    const { request } = exchange;
    request.url = request.url!.replace(/-([\da-f]{8})(\.\w+)$/, "$2?$1");
    return packedFile(exchange);
  };

  const tables: Handler = ({ path, request, response }) => {
    if (!path.endsWith(`/config.${configVersion()}.bin`)) return void response.writeHead(404).end();
    response.setHeader("cache-control", KEPT_FOR_GOOD).setHeader("content-type", "application/octet-stream");
    return sendPacked(request, response, packedTables());
  };

  /** Falls back to the region's language without a login. */
  const languageFor = ({ language }: Browser): Language => language ?? languageOf(REGIONS[agent.zone ?? ""]);

  const account = json(({ params, browser }) => answerAccount(world, Object.fromEntries(params), browser));
  const questionnaireId = ({ params }: Exchange): number => Number(params.get("id"));
  /** By path. A path with a trailing slash covers everything beneath it. */
  const handlers: Readonly<Record<string, Handler>> = {
    "/account": account,
    "/agent.js": text("text/javascript", () => `window.agent = ${JSON.stringify(agent)};\n${platformScript()}`),
    "/assets/": assets,
    "/binding": post(({ player, params }) => player && bindByPlatform(world, player, params.get("phone") ?? "", params.get("code") ?? "")),
    "/game_api": account,
    "/get_gameInfoApi": json(() => ({ data: config() })),
    "/pages/": text("text/html", ({ path, browser }) => outsidePage(path, languageFor(browser))),
    "/photo": post(({ player, request }) => player && savePhoto(photoFolder, player, request)),
    "/photos/": files(join(photoFolder, "photos"), "/photos"),
    "/questionnaire/": text("text/html", ({ browser }) => questionnairePage(languageFor(browser))),
    "/questionnaire/answers": post((exchange) => {
      const answers = exchange.params.getAll("answer").map(Number);
      return exchange.player && takeAnswers(world, exchange.player, questionnaireId(exchange), answers);
    }),
    "/questionnaire/questions": json((exchange) =>
      exchange.player && questionsFor(world, exchange.player, questionnaireId(exchange)),
    ),
    "/remote/": tables,
    "/shared": post(({ player }) => player && shareLink(player, world)),
    "/sms": post(({ params }) => sendCode(world, params.get("phone") ?? "")),
    "/translation": text("text/plain", ({ params }) => translate(params.get("text") ?? "", params.get("to") ?? "")),
    "/words": text("text/plain", ({ params }) => checkWords(params.get("f") ?? "")),
  };

  const answer: RequestListener = async (request, response) => {
    const { pathname: path, search, searchParams: params } = new URL(`http://localhost${request.url}`);
    // The page may only send requests to the printed address.
    if (request.headers.host !== host) return void response.writeHead(307, { location: url + path + search }).end();
    const handler = handlers[path] ?? handlers[path.slice(0, path.indexOf("/", 1) + 1)];
    if (!handler) return page(request, response);
    if (NETWORK.test(path) && losesAnswer(world.faults)) return void request.destroy();
    // Cookies ignore ports, so the name tells two games in one browser apart.
    const browser = new Browser(world, `logins${port}`, request.headers.cookie);
    await handler({ path, params, browser, player: browser.ownPlayer(params.get("player")), request, response });
  };
  return async (request, response) => {
    try {
      await answer(request, response);
    } catch (error) {
      world.report("server", error);
      response.writeHead(500).end();
    }
  };
}
