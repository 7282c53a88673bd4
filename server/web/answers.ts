import type { IncomingMessage, RequestListener, ServerResponse } from "node:http";
import { join } from "node:path";
import type { LaunchRecord } from "@/platform/host";
import { type Language, languageOf } from "../languages";
import { shareLink } from "../modes/hangUp";
import type { Player } from "../Player";
import type { World } from "../World";
import { answerAccount } from "./account";
import { Browser } from "./Browser";
import { outsidePage } from "./outside";
import { bindByPlatform, sendCode } from "./phones";
import { savePhoto } from "./photos";
import { platformScript } from "./platform";
import { questionnairePage, questionsFor, takeAnswers } from "./questionnaire";
import { sendPacked, staticPages } from "./staticPages";
import { checkWords, translate } from "./words";

interface Web {
  world: World;
  /** The address printed at the start. */
  url: string;
  agent: LaunchRecord;
  /** Folder of the players' pictures. */
  home: string;
  /** Returns the configuration that the client requests. */
  config: () => object;
  /** Handles all other paths. */
  page: RequestListener;
}

interface WebRequest {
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

type Answer = (asked: WebRequest) => void | Promise<void>;

/** Paths that tests can cut off: the account server and the packed tables. */
const NETWORK = /^\/(get_gameInfoApi|account|game_api|remote\/.*)$/;

/** Returns the handler of all HTTP requests. */
export function webHandler({ world, url, agent, home, config, page }: Web): RequestListener {
  const { host, port } = new URL(url);

  const text = (type: string, answer: (asked: WebRequest) => string | undefined): Answer => (asked) => {
    const found = answer(asked);
    asked.response.statusCode = found === undefined ? 404 : 200;
    void sendPacked(asked.request, asked.response.setHeader("content-type", type), Buffer.from(found ?? ""));
  };
  /** Responds once the request's changes are saved. */
  const respond = ({ request, response, browser }: WebRequest, isDone: boolean, type: string, text: string): void => {
    response.statusCode = isDone ? 200 : 400;
    response.setHeader("content-type", type);
    if (browser.cookie) response.setHeader("set-cookie", browser.cookie);
    world.whenSaved(() => void sendPacked(request, response, Buffer.from(text)));
  };
  const json = (answer: (asked: WebRequest) => unknown): Answer => (asked) => {
    const found = answer(asked);
    respond(asked, found !== undefined, "application/json", JSON.stringify(found ?? {}));
  };
  /** Handles a POST that changes something. `act` returns whether it did, or a text. */
  const post = (act: (asked: WebRequest) => unknown): Answer => async (asked) => {
    const done = asked.request.method === "POST" && (await act(asked));
    respond(asked, !!done, "text/plain", typeof done === "string" ? done : "");
  };
  const files = (folder: string, at?: string): Answer => {
    const answer = staticPages(folder, at);
    return ({ request, response }) => answer(request, response);
  };

  /** Falls back to the region's language without a login. */
  const languageFor = ({ language }: Browser): Language => language ?? languageOf(REGIONS[agent.zone ?? ""]);

  const account = json(({ params, browser }) => answerAccount(world, Object.fromEntries(params), browser));
  const survey = ({ params }: WebRequest): number => Number(params.get("id"));
  /** Handlers by path. A path with a trailing slash covers everything beneath it. */
  const answers: Readonly<Record<string, Answer>> = {
    "/account": account,
    "/agent.js": text("text/javascript", () => `window.agent = ${JSON.stringify(agent)};\n${platformScript()}`),
    "/assets/": files("build"),
    "/binding": post(({ player, params }) => player && bindByPlatform(world, player, params.get("phone") ?? "", params.get("code") ?? "")),
    "/game_api": account,
    "/get_gameInfoApi": json(() => ({ data: config() })),
    "/pages/": text("text/html", ({ path, browser }) => outsidePage(path, languageFor(browser))),
    "/photo": post(({ player, request }) => player && savePhoto(home, player, request)),
    "/photos/": files(join(home, "photos"), "/photos"),
    "/questionnaire/": text("text/html", ({ browser }) => questionnairePage(languageFor(browser))),
    "/questionnaire/answers": post((asked) => {
      const answers = asked.params.getAll("answer").map(Number);
      return asked.player && takeAnswers(world, asked.player, survey(asked), answers);
    }),
    "/questionnaire/questions": json((asked) => asked.player && questionsFor(world, asked.player, survey(asked))),
    "/remote/": files("build"),
    "/shared": post(({ player }) => player && shareLink(player, world)),
    "/sms": post(({ params }) => sendCode(world, params.get("phone") ?? "")),
    "/translation": text("text/plain", ({ params }) => translate(params.get("text") ?? "", params.get("to") ?? "")),
    "/words": text("text/plain", ({ params }) => checkWords(params.get("f") ?? "")),
  };

  const answer: RequestListener = async (request, response) => {
    const { pathname: path, search, searchParams: params } = new URL(`http://localhost${request.url}`);
    // The page may only send requests to the printed address.
    if (request.headers.host !== host) return void response.writeHead(307, { location: url + path + search }).end();
    const found = answers[path] ?? answers[path.slice(0, path.indexOf("/", 1) + 1)];
    if (!found) return page(request, response);
    if (NETWORK.test(path) && !world.canDeliver()) return void request.destroy();
    // Cookies ignore ports, so the name tells two games in one browser apart.
    const browser = new Browser(world, `logins${port}`, request.headers.cookie);
    await found({ path, params, browser, player: browser.ownPlayer(params.get("player")), request, response });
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
