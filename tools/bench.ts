// Measures the client against its peers: one line a figure, our cost divided by the peer's in the same run.
import { readdirSync } from "node:fs";
import { parse, resolve } from "node:path";
import { pathToFileURL } from "node:url";
import { build } from "vite";

type Figure = {
  name: string;
  /** The highest ratio that passes. */
  bar: number;
} & ({ ours(): unknown; peer(): unknown } | { /** Measured by the figure itself. */ ratio(): number });

const outDir = "build/bench";
const ROUNDS = 60;
const ROUND_MS = 4;

export default async function bench([only = ""]: string[] = []): Promise<void> {
  const figures = readdirSync("bench").filter((file) => file.startsWith(only));
  // Built as the client is: code that is loaded module by module runs slower.
  const input = figures.map((file) => `bench/${file}`);
  await build({ logLevel: "warn", build: { ssr: true, outDir, emptyOutDir: true, rolldownOptions: { input } } });
  for (const file of figures) {
    const built = pathToFileURL(resolve(outDir, `${parse(file).name}.js`)).href;
    const figure: Figure = await import(/* @vite-ignore */ built);
    const ratio = "ratio" in figure ? figure.ratio() : compare(figure.ours, figure.peer);
    console.log(`${figure.name}: ${ratio.toFixed(2)} (${figure.bar})`);
    if (!(ratio <= figure.bar)) process.exitCode = 1;
  }
}

/** Both run in turns, so that whatever slows the machine down meets both. */
function compare(ours: () => unknown, peer: () => unknown): number {
  const runs = [ours, peer].map((run) => ({ run, count: warmUp(run), costs: [] as number[] }));
  for (let round = 0; round < ROUNDS; round++) {
    for (const { run, count, costs } of round % 2 ? runs : runs.toReversed()) costs.push(time(run, count) / count);
  }
  // The fastest tenth: what else runs on the machine counts for neither.
  const [mine, theirs] = runs.map(({ costs }) => costs.sort((a, b) => a - b)[ROUNDS / 10]!);
  return mine! / theirs!;
}

/** Runs until the compiler has settled, and answers how many runs fill a round. */
function warmUp(run: () => unknown): number {
  const start = performance.now();
  let count = 0;
  for (; count < 3 || performance.now() - start < 400; count++) run();
  return Math.max(1, Math.round((count * ROUND_MS) / (performance.now() - start)));
}

function time(run: () => unknown, count: number): number {
  const start = performance.now();
  for (let i = 0; i < count; i++) run();
  return performance.now() - start;
}
