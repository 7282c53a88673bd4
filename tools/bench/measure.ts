// Measures one figure, given by its built file, in its own process so that figures don't affect each other.
import { pathToFileURL } from "node:url";

type Figure = {
  name: string;
  maxRatio: number;
} & ({ ours(): unknown; peer(): unknown } | { /** Measured by the figure itself. */ ratio(): number });

const ROUNDS = 60;
const ROUND_MS = 4;

/** Returns the ratio of our cost to the peer's. They run alternately, so that disturbances affect both. */
function compare(ours: () => unknown, peer: () => unknown): number {
  const runs = [ours, peer].map((run) => ({ run, count: warmUp(run), costs: [] as number[] }));
  for (let round = 0; round < ROUNDS; round++) {
    for (const { run, count, costs } of round % 2 ? runs : runs.toReversed()) costs.push(time(run, count) / count);
  }
  // The fastest tenth, which excludes disturbances by other processes.
  const [mine, theirs] = runs.map(({ costs }) => costs.sort((a, b) => a - b)[ROUNDS / 10]!);
  return mine! / theirs!;
}

/** Runs until the code is optimised. Returns how many runs fill a round. */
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

const figure = (await import(/* @vite-ignore */ pathToFileURL(process.argv[2]!).href)) as Figure;
const ratio = "ratio" in figure ? figure.ratio() : compare(figure.ours, figure.peer);
console.log(`${figure.name}: ${ratio.toFixed(2)} (${figure.maxRatio})`);
process.exit(ratio <= figure.maxRatio ? 0 : 1);
