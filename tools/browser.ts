import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";

const NAMES = ["chromium", "chromium-browser", "google-chrome", "chrome"];

const onPath = (): string | undefined =>
  (process.env.PATH ?? "")
    .split(delimiter)
    .flatMap((folder) => NAMES.map((name) => join(folder, name)))
    .find(existsSync);

/** Chromium from the setting CHROMIUM or the PATH; Debian's is installed where this may be done. Without one, CI fails. */
export function findBrowser(): string | undefined {
  const found = process.env.CHROMIUM ?? onPath();
  if (found) return found;
  if (process.getuid?.() === 0 && existsSync("/usr/bin/apt-get")) {
    console.log("installing Chromium and a font for Chinese texts …");
    spawnSync("sh", ["-c", "apt-get update -qq && apt-get install -y -qq chromium fonts-noto-cjk"], { stdio: ["ignore", "ignore", "inherit"] });
  }
  const now = onPath();
  if (!now && process.env.CI) throw new Error("the browser test needs Chromium");
  if (!now) console.warn("browser test left out: install Chromium, or name it in the setting CHROMIUM");
  return now;
}
