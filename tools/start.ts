// Packs the data, builds the client, starts the local server and prints the address. Options: a port; a region (SEA by default,
// which offers all languages); "friday" or another weekday, to begin a copy of the saved game on the next such day on which all
// modes are open; "developer" for the developers' console.
import { once } from "node:events";
import { createServer, Socket } from "node:net";
import { basename, resolve } from "node:path";
import { text } from "node:stream/consumers";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { type ServerOptions, startServer } from "../server";
import { enableDeveloperOrders } from "../server/developerOrders";
import { copyGame } from "../server/store";
import { Advice } from "./Advice";
import { lockOrConnect } from "./runAlone";
import { builtPages } from "./client";
import pack from "./pack";

const DAYS = ["monday", "tuesday", "wednesday", "thursday", "friday", "saturday", "sunday"];
/** Added to the port if the system reserves it: 8080 in place of 80. */
const PORT_OFFSET = 8000;

const isPort = (text: string): boolean => /^\d+$/.test(text) && Number(text) < 2 ** 16;

export default async function start(options: string[], pages?: ServerOptions["pages"]): Promise<void> {
  const words = options.map((option) => option.toLowerCase());
  const zone = Object.values(ZoneType).find((name) => words.includes(name.toLowerCase())) ?? ZoneType.SEA;
  const day = DAYS.find((name) => words.includes(name));
  const ports = options.filter((_option, i) => ![zone.toLowerCase(), day, "developer"].includes(words[i]));
  const port = ports.find((option) => !isPort(option)) ?? ports[0] ?? process.env.PORT ?? "8080";
  if (!isPort(port)) throw new Advice(`${port} is no port: give a number up to 65535, or 0 for a free one`);
  const suggest = (otherPort: number): string => {
    const command = pages ? "npm run dev" : "npm start";
    return `Another one: ${[command, ...options.filter((option) => option !== port), otherPort % 2 ** 16].join(" ")}`;
  };
  const explainPort = (error: NodeJS.ErrnoException): never => {
    if (error.code === "EADDRINUSE") throw new Advice(`Port ${port} is taken. ${suggest(Number(port) + 1)}`);
    if (error.code === "EACCES") throw new Advice(`Port ${port} is not yours to take. ${suggest(Number(port) + PORT_OFFSET)}`);
    throw error;
  };
  const saved = ".cache/world";
  const publishAddress = await lockSavedGame(day ? `.cache/${day}` : saved);
  await tryPort(Number(port)).catch(explainPort);
  await pack();
  const folder = day ? copyGame(saved, day) : saved;
  const weekday = DAYS.indexOf(day ?? "") + 1;
  const servedPages = pages ?? (() => builtPages(basename(folder)));
  const server = await startServer({ port: Number(port), folder, weekday, inSeason: true, pages: servedPages }).catch(explainPort);
  publishAddress(server.url);
  server.agent.zone = zone;
  if (words.includes("developer")) enableDeveloperOrders(server);
  for (const signal of ["SIGINT", "SIGTERM"]) process.once(signal, () => void server.close().finally(() => process.exit()));
  console.log(`\n  The game is at ${server.url}\n`);
}

/** Throws if the port isn't available, before the packing and building that may take a minute. */
async function tryPort(port: number): Promise<void> {
  const trial = createServer();
  await once(trial.listen(port, "127.0.0.1"), "listening");
  trial.close();
}

/** Locks a saved game for this server, or throws with the address of the server that uses it. Returns a function that sets our address. */
async function lockSavedGame(folder: string): Promise<(url: string) => void> {
  let publishAddress!: (url: string) => void;
  const address = new Promise<string>((resolveAddress) => {
    publishAddress = resolveAddress;
  });
  for (;;) {
    const lock = await lockOrConnect(resolve(folder), (visitor) => void address.then((url) => visitor.end(url)));
    if (!(lock instanceof Socket)) return publishAddress;
    const url = await text(lock);
    // Without an address the other server ended before it was ready.
    if (url) throw new Advice(`This game is being played already, at ${url}`);
  }
}
