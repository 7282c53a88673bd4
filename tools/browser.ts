import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";
import { Advice } from "./Advice";

const NAMES = ["chromium", "chromium-browser", "google-chrome", "chrome"];

const onPath = (): string | undefined =>
  (process.env.PATH ?? "")
    .split(delimiter)
    .flatMap((folder) => NAMES.map((name) => join(folder, name)))
    .find(existsSync);

/** Chromium from the setting CHROMIUM or the PATH; Debian's is installed where this may be done. */
export function findBrowser(): string {
  const named = process.env.CHROMIUM;
  if (named && !existsSync(named)) throw new Advice(`There is no browser at ${named}, which the setting CHROMIUM names`);
  const found = named ?? onPath();
  if (found) return found;
  if (process.getuid?.() === 0 && existsSync("/usr/bin/apt-get")) {
    console.log("installing Chromium and a font for Chinese texts …");
    const install = "apt-get update -qq && apt-get install -y -qq --no-install-recommends chromium fonts-noto-cjk";
    spawnSync("sh", ["-c", install], { stdio: ["ignore", "ignore", "inherit"] });
  }
  const now = onPath();
  if (!now) throw new Advice("There is no browser: install Chromium, or name it in the setting CHROMIUM");
  return now;
}
