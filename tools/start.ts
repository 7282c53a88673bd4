// Packs the data, builds the client, starts the local server, and prints the address. Takes a port, a region and a weekday:
// players of SEA, where nothing else is said, choose among all the languages that the texts are written in; with "friday" the
// game's clock begins on the next Friday on which all modes are open, beside the saved game; with "developer" everybody has the
// developers' console.
import { once } from "node:events";
import { createServer, Socket } from "node:net";
import { basename, resolve } from "node:path";
import { text } from "node:stream/consumers";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { type ServerOptions, startServer } from "../server";
import { forDevelopers } from "../server/developerOrders";
import { beside } from "../server/store";
import { Advice } from "./Advice";
import { claim } from "./alone";
import { builtPages } from "./client";
import pack from "./pack";

const DAYS = ["monday", "tuesday", "wednesday", "thursday", "friday", "saturday", "sunday"];
/** Systems keep ports to themselves by ranges; 8080 is so far from 80. */
const FAR = 8000;

const isPort = (text: string): boolean => /^\d+$/.test(text) && Number(text) < 2 ** 16;

export default async function start(options: string[], pages?: ServerOptions["pages"]): Promise<void> {
  const words = options.map((option) => option.toLowerCase());
  const zone = Object.values(ZoneType).find((one) => words.includes(one.toLowerCase())) ?? ZoneType.SEA;
  const day = DAYS.find((one) => words.includes(one));
  const rest = options.filter((_option, i) => ![zone.toLowerCase(), day, "developer"].includes(words[i]));
  const port = rest.find((option) => !isPort(option)) ?? rest[0] ?? process.env.PORT ?? "8080";
  if (!isPort(port)) throw new Advice(`${port} is no port: give a number up to 65535, or 0 for a free one`);
  const command = pages ? "npm run dev" : "npm start";
  const another = (next: number): string =>
    `Another one: ${[command, ...options.filter((option) => option !== port), next % 2 ** 16].join(" ")}`;
  const refused = (error: NodeJS.ErrnoException): never => {
    if (error.code === "EADDRINUSE") throw new Advice(`Port ${port} is taken. ${another(Number(port) + 1)}`);
    if (error.code === "EACCES") throw new Advice(`Port ${port} is not yours to take. ${another(Number(port) + FAR)}`);
    throw error;
  };
  const saved = ".cache/world";
  const open = await own(day ? `.cache/${day}` : saved);
  await tryPort(Number(port)).catch(refused);
  await pack();
  const folder = day ? beside(saved, day) : saved;
  const weekday = DAYS.indexOf(day ?? "") + 1;
  const served = pages ?? (() => builtPages(basename(folder)));
  const server = await startServer({ port: Number(port), folder, weekday, inSeason: true, pages: served }).catch(refused);
  open(server.url);
  server.agent.zone = zone;
  if (words.includes("developer")) forDevelopers(server);
  for (const signal of ["SIGINT", "SIGTERM"]) process.once(signal, () => void server.close().finally(() => process.exit()));
  console.log(`\n  The game is at ${server.url}\n`);
}

/** Fails on a port that can't be had, before the minute that packing and building may take. */
async function tryPort(port: number): Promise<void> {
  const trial = createServer();
  await once(trial.listen(port, "127.0.0.1"), "listening");
  trial.close();
}

/** One server at a time writes a saved game; a second one reads where the first is. Answers with how to tell that. */
async function own(folder: string): Promise<(url: string) => void> {
  let open!: (url: string) => void;
  const address = new Promise<string>((done) => (open = done));
  for (;;) {
    const door = await claim(resolve(folder), (visitor) => void address.then((url) => visitor.end(url)));
    if (!(door instanceof Socket)) return open;
    const url = await text(door);
    // Else the other one has ended before it served anybody.
    if (url) throw new Advice(`This game is being played already, at ${url}`);
  }
}
