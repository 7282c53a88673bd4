// Runs all checks for a change, fastest first.
import { spawnSync } from "node:child_process";
import { Advice } from "./Advice";
import { findBrowser } from "./browser";

const tool = (name: string): string[] => ["node", "tools/run.mjs", name];
const vitest = ["node", "node_modules/vitest/vitest.mjs", "run"];

const steps: Record<string, string[]> = {
  lint: tool("lint"),
  types: ["node", "node_modules/typescript/bin/tsc", "--noEmit"],
  data: tool("pack"),
  tests: vitest,
  build: tool("build"),
};

export default function test(): void {
  for (const [name, command] of Object.entries(steps)) run(name, command);
  try {
    run("browser", vitest, { TEST_BROWSER: findBrowser() });
  } catch (error) {
    if (process.env.CI || !(error instanceof Advice)) throw error;
    console.warn(`The browser test is left out. ${error.message}`);
  }
}

function run(name: string, [command, ...args]: string[], env: Record<string, string> = {}): void {
  const start = Date.now();
  console.log(`\n── ${name}`);
  const { status } = spawnSync(command!, args, { stdio: "inherit", env: { ...process.env, ...env } });
  if (status !== 0) {
    console.error(`${name} failed`);
    process.exit(1);
  }
  console.log(`${name}: ${((Date.now() - start) / 1000).toFixed(1)} s`);
}
