// Measures the client against its peers: one line a figure, our cost divided by the peer's in the same run; then the start,
// which takes the link's speed in Mbit/s: `npm run bench start 0` on a link that nothing slows down.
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
  // Built as the client is: code that is loaded module by module runs slower.
  const input = [...figures.map((file) => `bench/${file}`), "tools/bench/measure.ts"];
  await build({ logLevel: "warn", build: { ssr: true, outDir, emptyOutDir: true, rolldownOptions: { input } } });
  for (const file of figures) {
    const { status } = spawnSync("node", [`${outDir}/measure.js`, resolve(outDir, `${parse(file).name}.js`)], { stdio: "inherit" });
    if (status) process.exitCode = 1;
  }
  if ("start".startsWith(only) && !(await start(speed ? Number(speed) : undefined))) process.exitCode = 1;
}
