import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";
import { Advice } from "./Advice";

const NAMES = ["chromium", "chromium-browser", "google-chrome", "chrome", "chrome.exe"];

const { PROGRAMFILES = "", LOCALAPPDATA = "" } = process.env;
/** Usual places on Windows and macOS, which aren't on the PATH. */
const USUAL = [
  ...[PROGRAMFILES, LOCALAPPDATA].map((folder) => join(folder, "Google/Chrome/Application/chrome.exe")),
  "/Applications/Google Chrome.app/Contents/MacOS/Google Chrome",
];

function findInstalled(): string | undefined {
  const folders = (process.env.PATH ?? "").split(delimiter);
  const onPath = folders.flatMap((folder) => NAMES.map((name) => join(folder, name)));
  return [...onPath, ...USUAL].find(existsSync);
}

/** Returns the path of Chromium: from the setting CHROMIUM, the PATH or a usual place. Installs it on Debian if run as root. */
export function findBrowser(): string {
  const named = process.env.CHROMIUM;
  if (named && !existsSync(named)) throw new Advice(`There is no browser at ${named}, which the setting CHROMIUM names`);
  const browser = named ?? findInstalled();
  if (browser) return browser;
  if (process.getuid?.() === 0 && existsSync("/usr/bin/apt-get")) {
    console.log("installing Chromium and a font for Chinese texts …");
    const install = "apt-get update -qq && apt-get install -y -qq --no-install-recommends chromium fonts-noto-cjk";
    spawnSync("sh", ["-c", install], { stdio: ["ignore", "ignore", "inherit"] });
  }
  const newBrowser = findInstalled();
  if (!newBrowser) throw new Advice("There is no browser: install Chromium, or name it in the setting CHROMIUM");
  return newBrowser;
}
