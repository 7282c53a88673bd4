// Builds the client into build/web and holds the size of its first chunk.
import { readFileSync } from "node:fs";
import { promisify } from "node:util";
import { brotliCompress, gzipSync } from "node:zlib";
import { build } from "vite";
import { Advice } from "./Advice";
import { digestOf, list, save } from "./files";
import pack from "./pack";

const FIRST_SCREEN = 300_000;
const brotli = promisify<Uint8Array, Buffer>(brotliCompress);

export default async function buildClient(): Promise<void> {
  await pack();
  await buildPages();
  await packScripts();
  const first = scripts("index.html").reduce((sum, file) => sum + gzipSync(readFileSync(file)).length, 0);
  console.log(`first screen: ${Math.round(first / 1000)} kB of compressed script`);
  if (first <= FIRST_SCREEN) return;
  throw new Advice(`the first screen needs ${first} bytes of script, over ${FIRST_SCREEN}: what did the login import of the game?`);
}

export async function buildPages(): Promise<void> {
  await build({
    logLevel: "warn",
    build: {
      outDir: "build/web",
      emptyOutDir: true,
      target: "es2022",
      assetsDir: "code",
      modulePreload: { polyfill: false },
      manifest: true,
      chunkSizeWarningLimit: Infinity,
    },
  });
  nameIndexes();
}

/** A sixth smaller than a server could make them as they are asked for. */
async function packScripts(): Promise<void> {
  const files = list("build/web/code").filter((file) => file.endsWith(".js"));
  await Promise.all(files.map(async (file) => save(`${file}.br`, await brotli(readFileSync(file)))));
}

/** Tells the page what the bundles' indexes are known by; they tell it of all else. */
function nameIndexes(): void {
  const indexes = list("build/assets").filter((file) => file.endsWith("/index.json"));
  const digests = indexes.map((file) => [file.slice("build/assets/".length), digestOf(readFileSync(file))]);
  const page = readFileSync("build/web/index.html", "utf8");
  save("build/web/index.html", page.replace("<html", () => `<html data-digests='${JSON.stringify(Object.fromEntries(digests))}'`));
}

interface Chunk {
  file: string;
  imports?: string[];
}

/** The scripts that a page's entry loads before it runs. */
function scripts(entry: string): string[] {
  const manifest = JSON.parse(readFileSync("build/web/.vite/manifest.json", "utf8")) as Record<string, Chunk>;
  const seen = new Set<string>();
  const visit = (name: string): void => {
    const chunk = manifest[name]!;
    if (seen.has(chunk.file)) return;
    seen.add(chunk.file);
    chunk.imports?.forEach(visit);
  };
  visit(entry);
  return [...seen].map((file) => `build/web/${file}`);
}
