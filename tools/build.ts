// Builds the client into build/web and limits the size of its first chunk.
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync } from "node:fs";
import { basename } from "node:path";
import { promisify } from "node:util";
import { brotliCompress, gzipSync } from "node:zlib";
import { build } from "vite";
import { splitPath } from "@/engine/Bundle";
import { namedByContent } from "@/platform/files";
import { Advice } from "./Advice";
import { digestOf, list, save } from "./files";
import { firstScreens } from "./firstScreens";
import pack from "./pack";

const ASSETS = "build/assets";
/** Lead errors that players report back to our files. */
const MAPS = "build/maps";
/** Bytes of compressed script that the first screen may need. */
const MAX_FIRST_SCREEN = 300_000;
const brotli = promisify<Uint8Array, Buffer>(brotliCompress);

export default async function buildClient(): Promise<void> {
  await pack();
  await buildPages("build/web", "hidden");
  moveMaps();
  await packScripts();
  copyAssets();
  const first = scripts("index.html").reduce((sum, file) => sum + gzipSync(readFileSync(file)).length, 0);
  console.log(`first screen: ${Math.round(first / 1000)} kB of compressed script`);
  if (first <= MAX_FIRST_SCREEN) return;
  throw new Advice(`the first screen needs ${first} bytes of script, over ${MAX_FIRST_SCREEN}: what did the login import of the game?`);
}

export async function buildPages(folder: string, sourcemap?: "hidden"): Promise<void> {
  await build({
    logLevel: "warn",
    build: {
      outDir: folder,
      emptyOutDir: true,
      target: "es2022",
      assetsDir: "code",
      modulePreload: { polyfill: false },
      manifest: true,
      license: { fileName: "licenses.md" },
      chunkSizeWarningLimit: Infinity,
      sourcemap,
    },
  });
  writePageData(folder);
}

/** Moves the source maps out of what is published. */
function moveMaps(): void {
  rmSync(MAPS, { recursive: true, force: true });
  mkdirSync(MAPS);
  const maps = list("build/web/code").filter((file) => file.endsWith(".map"));
  for (const file of maps) renameSync(file, `${MAPS}/${basename(file)}`);
}

/** Compresses scripts in advance, a sixth smaller than a server can on the fly. */
async function packScripts(): Promise<void> {
  const files = list("build/web/code").filter((file) => file.endsWith(".js"));
  await Promise.all(files.map(async (file) => save(`${file}.br`, await brotli(readFileSync(file)))));
}

/** Copies the packed files beside the page, by the names under which it asks for them. */
function copyAssets(): void {
  for (const file of list(ASSETS)) {
    const address = file.slice(ASSETS.length + 1);
    const bytes = readFileSync(file);
    const isInBundle = address.includes("/");
    if (isInBundle) save(`build/web/assets/${namedByContent(address, digestOf(bytes))}`, bytes);
    // The version file may name another folder for a bundle. The page doesn't know the hash of that folder's index.
    if (!isInBundle || address.endsWith("/index.json")) save(`build/web/assets/${address}`, bytes);
  }
}

/** Writes into the page the hashes of the bundles' indexes, which have those of all other files, and the packs of small files. */
function writePageData(folder: string): void {
  const indexes = list(ASSETS).filter((file) => file.endsWith("/index.json"));
  const digests = indexes.map((file) => [file.slice(ASSETS.length + 1), digestOf(readFileSync(file))]);
  const page = readFileSync(`${folder}/index.html`, "utf8");
  const data = `data-digests='${JSON.stringify(Object.fromEntries(digests))}' data-together='${JSON.stringify(packSmallFiles(folder))}'`;
  save(`${folder}/index.html`, page.replace("<html", () => `<html ${data}`));
}

/** Packs the small files of each first screen into one, with the indexes of their bundles. This saves about 50 requests. */
function packSmallFiles(folder: string): Record<string, string[]> {
  const packed = new Set<string>();
  const packs: Record<string, string[]> = {};
  for (const { screen, paths } of firstScreens()) {
    const bundles = new Set(paths.map((path) => splitPath(path).bundleName));
    const indexes = [...bundles].map((bundle) => `${bundle}/index`);
    const candidates = [...indexes, ...paths].flatMap((path) => [`${path}.json`, `${path}.atlas`]);
    const names = candidates.filter((name) => !packed.has(name) && existsSync(`${ASSETS}/${name}`));
    for (const name of names) packed.add(name);
    const texts = JSON.stringify(names.map((name) => readFileSync(`${ASSETS}/${name}`, "utf8")));
    const file = `code/${screen}-${digestOf(texts)}.json`;
    save(`${folder}/${file}`, texts);
    packs[file] = names;
  }
  return packs;
}

interface Chunk {
  file: string;
  imports?: string[];
}

/** Returns the scripts that a page loads before it runs. */
function scripts(entry: string): string[] {
  const manifest = JSON.parse(readFileSync("build/web/.vite/manifest.json", "utf8")) as Record<string, Chunk>;
  const files = new Set<string>();
  const visit = (name: string): void => {
    const { file, imports = [] } = manifest[name]!;
    if (files.has(file)) return;
    files.add(file);
    imports.forEach(visit);
  };
  visit(entry);
  return [...files].map((file) => `build/web/${file}`);
}
