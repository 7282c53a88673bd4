// General faults (`--fix` mends the simple ones), then the rules that keep the rooms of `src` apart and a restart clean.
import { spawnSync } from "node:child_process";
import { readdirSync, readFileSync } from "node:fs";
import { check } from "./lint/rules";

/** The files of `src` by path from there. */
export function sources(): Map<string, string> {
  const paths = readdirSync("src", { recursive: true, encoding: "utf8" }).filter((path) => path.endsWith(".ts"));
  return new Map(paths.map((path) => [path.replaceAll("\\", "/"), readFileSync(`src/${path}`, "utf8")]));
}

export default function lint(options: string[]): void {
  const { status } = spawnSync("node", ["node_modules/oxlint/bin/oxlint", "--deny-warnings", ...options], { stdio: "inherit" });
  const found = check(sources());
  for (const line of found) console.error(`src/${line}`);
  if (status || found.length) process.exit(1);
}
