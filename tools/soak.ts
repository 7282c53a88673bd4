// Runs soak tests on random input, each in its own process: every kind once, and the player on every core with different seeds.
// `npm run soak -- player 7` repeats a run with its seed; `minutes=1 cores=2` shortens it.
import { spawn } from "node:child_process";
import { readdirSync } from "node:fs";
import { availableParallelism } from "node:os";
import { parse } from "node:path";
import { build } from "vite";
import pack from "./pack";

const outDir = "build/soak";
/** Duration of each run. */
const MINUTES = 3;
/** Minutes beyond that until a run counts as hanging. */
const EXTRA_MINUTES = 7;

interface Run {
  kind: string;
  seed: number;
}

export default async function soak(options: string[]): Promise<void> {
  const numberOption = (name: string, defaultValue: number): number => {
    const option = options.find((text) => text.startsWith(`${name}=`));
    return option ? Number(option.slice(name.length + 1)) : defaultValue;
  };
  const minutes = numberOption("minutes", MINUTES);
  const cores = numberOption("cores", availableParallelism());
  const seedOption = options.find((option) => /^\d+$/.test(option));
  const kinds = readdirSync("soak").filter((file) => file.endsWith(".ts")).map((file) => parse(file).name);
  const chosenKind = kinds.find((kind) => options.includes(kind));
  await pack();
  await build({
    logLevel: "error",
    build: { ssr: "tools/soak/run.ts", outDir, sourcemap: true, rolldownOptions: { output: { codeSplitting: false } } },
  });

  const seed = seedOption === undefined ? Math.floor(Date.now() / 1000) : Number(seedOption);
  const playerCount = chosenKind && seedOption !== undefined ? 1 : cores;
  const waiting: Run[] = [
    ...kinds.filter((kind) => kind !== "player").map((kind) => ({ kind, seed })),
    ...Array.from({ length: playerCount }, (_, i) => ({ kind: "player", seed: seed + i })),
  ].filter(({ kind }) => !chosenKind || kind === chosenKind);
  const logs: string[] = [];
  const runNext = async (): Promise<void> => {
    for (let run = waiting.shift(); run; run = waiting.shift()) logs.push(await start(run, minutes));
  };
  await Promise.all(Array.from({ length: cores }, runNext));
  const missedScreens = logs.flatMap((log) =>
    Array.from(log.matchAll(/never reached: (?<names>.*)/g), ({ groups }) => groups!.names!.split(" ").filter(Boolean)),
  );
  const missedByAll = missedScreens[0]?.filter((name) => missedScreens.every((names) => names.includes(name)));
  if (missedByAll?.length) console.log(`screens that no player reached: ${missedByAll.join(" ")}`);
}

/** Runs one soak test. Returns its output. */
async function start({ kind, seed }: Run, minutes: number): Promise<string> {
  const begun = performance.now();
  const args = ["--enable-source-maps", `${outDir}/run.js`, kind, `${seed}`, `${minutes}`];
  const child = spawn("node", args, { timeout: Math.round((minutes + EXTRA_MINUTES) * 60_000) });
  let log = "";
  for (const stream of [child.stdout, child.stderr]) stream.on("data", (text) => (log += text));
  const status = await new Promise<number | null>((done) => child.on("close", done));
  const [part] = /^came to .*/m.exec(log) ?? [];
  const end = status === 0 ? "holds" : status === null ? "hangs" : "fails";
  console.log(`${kind} ${seed}: ${end}${part ? ` (${part})` : ""} after ${Math.round((performance.now() - begun) / 1000)} s\n${log}`);
  if (status !== 0) process.exitCode = 1;
  return log;
}
