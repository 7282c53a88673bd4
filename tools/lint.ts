// General faults (`--fix` mends the simple ones), then the rules that keep the rooms of `src` apart and a restart clean.
import { spawnSync } from "node:child_process";
import { readdirSync, readFileSync } from "node:fs";
import { check } from "./lint/rules";

export default function lint(options: string[]): void {
  const { status } = spawnSync("node", ["node_modules/oxlint/bin/oxlint", "--deny-warnings", ...options], { stdio: "inherit" });
  const paths = readdirSync("src", { recursive: true, encoding: "utf8" }).filter((path) => path.endsWith(".ts"));
  const found = check(new Map(paths.map((path) => [path.replaceAll("\\", "/"), readFileSync(`src/${path}`, "utf8")])));
  for (const line of found) console.error(`src/${line}`);
  if (status || found.length) process.exit(1);
}
