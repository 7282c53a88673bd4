// Gathers the hand-made assets and all that the steps in pack/ make into build/assets, with an index for each bundle.
import { createHash } from "node:crypto";
import { copyFileSync, existsSync, mkdirSync, readFileSync, rmSync, statSync, utimesSync } from "node:fs";
import { basename, dirname } from "node:path";
import { imageSize } from "image-size";
import { type BundleIndex, splitPath } from "@/engine/Bundle";
import { alone } from "./alone";
import { digestOf, list, save } from "./files";
import { numR } from "./version";

export interface Step {
  /** The files and folders it reads; it runs again when one of them changes. */
  inputs: string[];
  /** Fills a folder with bundles; a bundle's index.json there lists its pictures and their textures. */
  default(folder: string): void | Promise<void>;
}

const made = "build/made";
const steps = import.meta.glob<Step>("./pack/*.ts");

export default (): Promise<void> => alone(pack);

async function pack(): Promise<void> {
  const folders: string[] = [];
  let anew = false;
  if (!existsSync(made)) console.log("packing the data …");
  for (const [file, load] of Object.entries(steps)) {
    const folder = `${made}/${basename(file, ".ts")}`;
    if (await run(`tools/${file}`, load, folder)) anew = true;
    folders.push(folder);
  }
  // The last one wins: what is made by hand replaces what is made here.
  const indexes = gather([...folders, "assets"], "build/assets");
  // Where the folders of this version stand: all under their own names, until a release keeps several versions side by side.
  save(`build/assets/version.${numR}.json`, JSON.stringify(Object.fromEntries([...indexes.keys()].map((name) => [name, name]))));
  if (!anew) return;

  const { namedPictures } = await import("./tables/pictures");
  const paths = new Set<string>();
  for (const [bundle, { files, frames }] of indexes) {
    for (const path of Object.keys({ ...files, ...frames })) paths.add(`${bundle}/${path}`);
  }
  const missing = [...namedPictures()].filter((path) => !paths.has(path));
  if (missing.length) console.warn(`Not made yet, though tables name them: ${missing.join(" ")}`);
}

/** Runs a step when something it reads has changed since, and answers whether it had to; else its code isn't even loaded. */
async function run(file: string, load: () => Promise<Step>, folder: string): Promise<boolean> {
  const stamp = `${folder}.json`;
  const last = read<{ inputs: string[]; state: string }>(stamp);
  if (last && last.state === stateOf([file, ...last.inputs])) return false;

  const { inputs, default: make } = await load();
  const state = stateOf([file, ...inputs]);
  rmSync(stamp, { force: true });
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  await make(folder);
  save(stamp, JSON.stringify({ inputs, state }));
  return true;
}

function stateOf(inputs: string[]): string {
  const state = createHash("sha1");
  for (const input of inputs.flatMap(list)) {
    const { size, mtimeMs } = statSync(input);
    state.update(`${input} ${size} ${mtimeMs}\n`);
  }
  return state.digest("hex");
}

/** Brings folders of bundles together in one; later ones replace. The last is made by hand: its pictures need no index that lists them. */
export function gather(folders: string[], target: string): Map<string, BundleIndex> {
  const files = new Map<string, string>();
  const indexes = new Map<string, BundleIndex>();
  const index = (bundle: string) => {
    if (!indexes.has(bundle)) indexes.set(bundle, { files: {}, textures: [], frames: {}, digests: {} });
    return indexes.get(bundle)!;
  };

  for (const folder of folders) {
    for (const file of list(folder)) {
      const address = file.slice(folder.length + 1);
      const [bundle, path, ending] = parts(address);
      if (address === `${bundle}/index.json`) addPictures(index(bundle), JSON.parse(readFileSync(file, "utf8")) as BundleIndex);
      else {
        files.set(address, file);
        if (/^(png|jpg|webp|svg)$/.test(ending) && !existsSync(file.replace(/\w+$/, "atlas"))) {
          if (folder === folders.at(-1)) addPicture(index(bundle), path, ending, file);
        } else if (index(bundle).files[path] !== "json") index(bundle).files[path] = ending;
      }
    }
  }

  const old = new Map([...indexes.keys()].map((bundle) => [bundle, read<BundleIndex>(`${target}/${bundle}/index.json`)]));
  for (const [address, file] of files) {
    const [bundle, name] = splitPath(address);
    const known = copy(file, `${target}/${address}`) ? undefined : old.get(bundle)?.digests?.[name];
    index(bundle).digests![name] = known ?? digestOf(readFileSync(file));
  }
  for (const [bundle, content] of indexes) {
    if (JSON.stringify(content) !== JSON.stringify(old.get(bundle))) save(`${target}/${bundle}/index.json`, JSON.stringify(content));
  }
  for (const file of list(target)) {
    const address = file.slice(target.length + 1);
    if (!files.has(address) && !(basename(address) === "index.json" && indexes.has(dirname(address)))) rmSync(file);
  }
  return indexes;
}

function addPictures(index: BundleIndex, { textures, frames }: BundleIndex): void {
  const first = index.textures.length;
  index.textures.push(...textures);
  for (const [path, [texture, ...rest]] of Object.entries(frames)) index.frames[path] = [texture + first, ...rest];
}

/** A hand-made picture; it stretches as the one that it replaces. */
function addPicture(index: BundleIndex, path: string, ending: string, file: string): void {
  const { width, height } = imageSize(readFileSync(file));
  const borders = index.frames[path]?.slice(5) ?? [];
  index.frames[path] = [index.textures.length, 0, 0, width, height, ...borders];
  index.textures.push([`${path}.${ending}`, width, height]);
}

/** Bundle, path within it and ending of an address. */
function parts(address: string): [string, string, string] {
  const [, bundle, path, ending] = /^([^/]+)\/(.+)\.(\w+)$/.exec(address) ?? [];
  if (!ending) throw new Error(`${address}: an asset needs a bundle and an ending`);
  return [bundle!, path!, ending];
}

function read<T>(file: string): T | undefined {
  try {
    return JSON.parse(readFileSync(file, "utf8")) as T;
  } catch {
    // There is none, or the packing was stopped while it wrote it.
    return undefined;
  }
}

/** Answers whether there was anything to copy. */
function copy(from: string, to: string): boolean {
  const { size, atime, mtime } = statSync(from);
  const old = existsSync(to) ? statSync(to) : undefined;
  if (old?.size === size && Math.abs(+old.mtime - +mtime) < 2) return false;
  mkdirSync(dirname(to), { recursive: true });
  copyFileSync(from, to);
  utimesSync(to, atime, mtime);
  return true;
}
