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
const LIMIT = 7;

export default async function soak(options: string[]): Promise<void> {
  const value = (name: string, usual: number): number => Number(options.find((one) => one.startsWith(`${name}=`))?.split("=")[1] ?? usual);
  const [seed] = options.filter((option) => /^\d+$/.test(option)).map(Number);
  const kinds = readdirSync("soak").filter((file) => file.endsWith(".ts")).map((file) => parse(file).name);
  const only = kinds.find((kind) => options.includes(kind));
  const [minutes, cores] = [value("minutes", MINUTES), value("cores", availableParallelism())];
  await pack();
  await build({
    logLevel: "error",
    build: { ssr: "tools/soak/run.ts", outDir, sourcemap: true, rolldownOptions: { output: { codeSplitting: false } } },
  });

  const first = seed ?? Math.floor(Date.now() / 1000);
  const players = Array.from({ length: only && seed !== undefined ? 1 : cores }, (_, i) => ["player", first + i] as const);
  const others = kinds.filter((kind) => kind !== "player").map((kind) => [kind, first] as const);
  const waiting = [...others, ...players].filter(([kind]) => !only || kind === only);
  const logs: string[] = [];
  await Promise.all(
    Array.from({ length: cores }, async () => {
      for (let next = waiting.shift(); next; next = waiting.shift()) logs.push(await start(...next, minutes));
    }),
  );
  const missed = logs.flatMap((text) => [...text.matchAll(/never reached: (.*)/g)].map(([, names]) => names!.split(" ").filter(Boolean)));
  const byAll = missed[0]?.filter((name) => missed.every((names) => names.includes(name)));
  if (byAll?.length) console.log(`screens that no player reached: ${byAll.join(" ")}`);
}

/** Runs one soak test. Returns its output. */
async function start(kind: string, seed: number, minutes: number): Promise<string> {
  const begun = performance.now();
  const args = ["--enable-source-maps", `${outDir}/run.js`, kind, `${seed}`, `${minutes}`];
  const child = spawn("node", args, { timeout: Math.round((minutes + LIMIT) * 60_000) });
  let log = "";
  for (const stream of [child.stdout, child.stderr]) stream.on("data", (text) => (log += text));
  const status = await new Promise<number | null>((done) => child.on("close", done));
  const [part] = /^came to .*/m.exec(log) ?? [];
  const end = status === 0 ? "holds" : status === null ? "hangs" : "fails";
  console.log(`${kind} ${seed}: ${end}${part ? ` (${part})` : ""} after ${Math.round((performance.now() - begun) / 1000)} s\n${log}`);
  if (status !== 0) process.exitCode = 1;
  return log;
}
