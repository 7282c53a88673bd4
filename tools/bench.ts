// Measures the client against comparable code: one line a figure, our cost divided by theirs in the same run. Then measures
// the start over a link of a given speed in Mbit/s: `npm run bench start 0` doesn't limit it.
import { spawnSync } from "node:child_process";
import { readdirSync } from "node:fs";
import { parse, resolve } from "node:path";
import { build } from "vite";
import start from "./bench/start";
import pack from "./pack";

const outDir = "build/bench";

export default async function bench([only = "", speed]: string[] = []): Promise<void> {
  await pack();
  const figures = readdirSync("bench").filter((file) => file.startsWith(only));
  // Bundled like the client, since code that is loaded module by module runs slower.
  const input = [...figures.map((file) => `bench/${file}`), "tools/bench/measure.ts"];
  await build({ logLevel: "warn", build: { ssr: true, outDir, emptyOutDir: true, rolldownOptions: { input } } });
  for (const file of figures) {
    const { status } = spawnSync("node", [`${outDir}/measure.js`, resolve(outDir, `${parse(file).name}.js`)], { stdio: "inherit" });
    if (status) process.exitCode = 1;
  }
  if ("start".startsWith(only) && !(await start(speed ? Number(speed) : undefined))) process.exitCode = 1;
}
