// Long runs on random input. Each has a process and a time of its own, so that a hang ends it.
import { spawnSync } from "node:child_process";
import { Random } from "../soak/support/Random";

type Soak = (random: Random, rounds: number) => void | Promise<void>;

const soaks = import.meta.glob<Soak>("../soak/*.ts", { import: "default" });
const ROUNDS = 100_000;
const MINUTES = 10;

export default async function soak([seed = "20240229", only]: string[]): Promise<void> {
  if (only) return (await soaks[only]!())(new Random(Number(seed)), ROUNDS);
  console.log(`seed ${seed}`);
  for (const name of Object.keys(soaks)) {
    const start = performance.now();
    const { status } = spawnSync("node", ["tools/run.mjs", "soak", seed, name], { stdio: "inherit", timeout: MINUTES * 60_000 });
    const end = status === 0 ? "holds" : status === null ? "hangs" : "fails";
    console.log(`${name.slice(3)}: ${end} after ${Math.round((performance.now() - start) / 1000)} s`);
    if (status !== 0) process.exitCode = 1;
  }
}
