// Long runs on random input, each in a process of its own: every kind once, and the player on every core with a seed of his own.
// `npm run soak -- player 7` repeats the run that failed with that seed; `minutes=1 cores=2` makes it short.
import { spawn } from "node:child_process";
import { availableParallelism } from "node:os";
import { Random } from "../soak/support/Random";
import pack from "./pack";

type Soak = (random: Random, rounds: number, isOver: () => boolean) => void | Promise<void>;

const soaks = import.meta.glob<Soak>("../soak/*.ts", { import: "default" });
const fileOf = (name: string): string => `../soak/${name}.ts`;
const ROUNDS = 100_000;
/** Of each run. */
const MINUTES = 3;
/** Minutes after which a run hangs. */
const LIMIT = 10;

export default async function soak(options: string[]): Promise<void> {
  const value = (name: string, usual: number): number => Number(options.find((one) => one.startsWith(`${name}=`))?.split("=")[1] ?? usual);
  const [seed] = options.filter((option) => /^\d+$/.test(option)).map(Number);
  const only = options.find((option) => soaks[fileOf(option)]);
  const minutes = value("minutes", MINUTES);
  await pack();
  if (only && seed !== undefined) return run(only, seed, minutes);

  const cores = value("cores", availableParallelism());
  const first = seed ?? Math.floor(Date.now() / 1000);
  const names = Object.keys(soaks).map((file) => file.slice(fileOf("").indexOf(".ts"), -3));
  const others = names.filter((name) => name !== "player").map((name) => [name, first] as const);
  const players = Array.from({ length: cores }, (_, i) => ["player", first + i] as const);
  const waiting = [...others, ...players].filter(([name]) => !only || name === only);
  await Promise.all(
    Array.from({ length: cores }, async () => {
      for (let next = waiting.shift(); next; next = waiting.shift()) await start(...next, minutes);
    }),
  );
}

/** By the machine's own clock: that of the game stands still between two steps. */
async function run(name: string, seed: number, minutes: number): Promise<void> {
  const end = process.hrtime.bigint() + BigInt(Math.round(minutes * 60e9));
  await (await soaks[fileOf(name)]!())(new Random(seed), ROUNDS, () => process.hrtime.bigint() > end);
}

async function start(name: string, seed: number, minutes: number): Promise<void> {
  const begun = performance.now();
  const child = spawn("node", ["tools/run.mjs", "soak", name, `${seed}`, `minutes=${minutes}`], { timeout: LIMIT * 60_000 });
  let told = "";
  for (const stream of [child.stdout, child.stderr]) stream.on("data", (text) => (told += text));
  const status = await new Promise<number | null>((done) => child.on("close", done));
  const end = status === 0 ? "holds" : status === null ? "hangs" : "fails";
  console.log(`${name} ${seed}: ${end} after ${Math.round((performance.now() - begun) / 1000)} s\n${told}`);
  if (status !== 0) process.exitCode = 1;
}
