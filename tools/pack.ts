// Collects the hand-made assets and the output of the steps in pack/ into build/assets, with an index for each bundle.
import { createHash } from "node:crypto";
import { copyFileSync, existsSync, mkdirSync, readFileSync, rmSync, statSync, utimesSync } from "node:fs";
import { basename, dirname } from "node:path";
import { imageSize } from "image-size";
import { type BundleIndex, splitPath } from "@/engine/Bundle";
import { listClasses } from "./classes";
import { runAlone } from "./runAlone";
import { digestOf, list, save } from "./files";
import { unreadableSkeletons } from "./skeletons";
import { numR } from "./version";

export interface Step {
  /** Files and folders that it reads. A change to them triggers the step. */
  inputs: string[];
  /** Writes bundles into a folder. A bundle's index.json lists its pictures and their textures. */
  default(folder: string): void | Promise<void>;
}

const made = "build/made";
const steps = import.meta.glob<Step>("./pack/*.ts");

export default (): Promise<void> => runAlone(pack);

async function pack(): Promise<void> {
  listClasses();
  const folders: string[] = [];
  let hasChanged = false;
  if (!existsSync(made)) console.log("packing the data …");
  for (const [file, load] of Object.entries(steps)) {
    const folder = `${made}/${basename(file, ".ts")}`;
    if (await run(`tools/${file}`, load, folder)) hasChanged = true;
    folders.push(folder);
  }
  // Later folders replace earlier ones, so hand-made assets replace generated ones.
  const indexes = mergeBundles([...folders, "assets"], "build/assets");
  // Maps bundles to folders. The names are equal unless a release keeps several versions side by side.
  save(`build/assets/version.${numR}.json`, JSON.stringify(Object.fromEntries([...indexes.keys()].map((name) => [name, name]))));
  for (const line of unreadableSkeletons("assets")) console.warn(line);
  if (!hasChanged) return;

  const { namedPictures } = await import("./tables/pictures");
  const paths = new Set<string>();
  for (const [bundle, { files, frames }] of indexes) {
    for (const path of Object.keys({ ...files, ...frames })) paths.add(`${bundle}/${path}`);
  }
  const missing = [...namedPictures()].filter((path) => !paths.has(path));
  if (missing.length) console.warn(`Not made yet, though tables name them: ${missing.join(" ")}`);
}

/** Runs a step if its inputs have changed. Returns whether it ran; otherwise its code isn't even loaded. */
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

/** Merges folders of bundles; later ones replace earlier ones. The last one is hand-made: its pictures need no index. */
export function mergeBundles(folders: string[], target: string): Map<string, BundleIndex> {
  const files = new Map<string, string>();
  const indexes = new Map<string, BundleIndex>();
  const indexOf = (bundle: string): BundleIndex => {
    if (!indexes.has(bundle)) indexes.set(bundle, { files: {}, textures: [], frames: {}, digests: {} });
    return indexes.get(bundle)!;
  };

  for (const folder of folders) {
    const isHandMade = folder === folders.at(-1);
    for (const file of list(folder)) {
      const address = file.slice(folder.length + 1);
      const { bundle, path, ending } = parseAddress(address);
      const index = indexOf(bundle);
      if (address === `${bundle}/index.json`) {
        addPictures(index, JSON.parse(readFileSync(file, "utf8")) as BundleIndex);
        continue;
      }
      files.set(address, file);
      const isPicture = /^(png|jpe?g|webp|svg)$/i.test(ending) && !existsSync(file.replace(/\w+$/, "atlas"));
      if (isPicture && isHandMade) addPicture(index, path, ending, file);
      // Beside a skeleton or other data lie its atlas and pages. A model made by hand may have another form than what it replaces.
      if (!isPicture && (isData(ending) || !isData(index.files[path]))) index.files[path] = ending;
    }
  }

  const oldIndexes = new Map([...indexes.keys()].map((bundle) => [bundle, read<BundleIndex>(`${target}/${bundle}/index.json`)]));
  for (const [address, file] of files) {
    const { bundleName: bundle, pathInBundle: name } = splitPath(address);
    const hasChanged = copy(file, `${target}/${address}`);
    const oldDigest = hasChanged ? undefined : oldIndexes.get(bundle)?.digests?.[name];
    indexOf(bundle).digests![name] = oldDigest ?? digestOf(readFileSync(file));
  }
  for (const [bundle, index] of indexes) {
    const content = JSON.stringify(index);
    if (content !== JSON.stringify(oldIndexes.get(bundle))) save(`${target}/${bundle}/index.json`, content);
  }
  for (const file of list(target)) {
    const address = file.slice(target.length + 1);
    if (!files.has(address) && !(basename(address) === "index.json" && indexes.has(dirname(address)))) rmSync(file);
  }
  return indexes;
}

const isData = (ending = ""): boolean => /^(json|skel)$/.test(ending);

function addPictures(index: BundleIndex, { textures, frames }: BundleIndex): void {
  const firstTexture = index.textures.length;
  index.textures.push(...textures);
  for (const [path, [texture, ...area]] of Object.entries(frames)) index.frames[path] = [firstTexture + texture, ...area];
}

/** Adds a hand-made picture. However many pixels it has, it takes the place of the one that it replaces, with the same borders. */
function addPicture(index: BundleIndex, path: string, ending: string, file: string): void {
  const { width: rowLength, height: rows, orientation = 1 } = imageSize(readFileSync(file));
  // Phones save photos as the camera was held, and how to turn them.
  const pixels = orientation > 4 ? { width: rows, height: rowLength } : { width: rowLength, height: rows };
  const [, , , widest = pixels.width, highest = pixels.height, ...borders] = index.frames[path] ?? [];
  const scale = Math.min(widest / pixels.width, highest / pixels.height);
  const width = Math.round(pixels.width * scale);
  const height = Math.round(pixels.height * scale);
  index.frames[path] = [index.textures.length, 0, 0, width, height, ...borders];
  index.textures.push([`${path}.${ending}`, width, height]);
}

function parseAddress(address: string): { bundle: string; path: string; ending: string } {
  const match = /^(?<bundle>[^/]+)\/(?<path>.+)\.(?<ending>\w+)$/.exec(address);
  if (!match) throw new Error(`${address}: an asset needs a bundle and an ending`);
  return match.groups as { bundle: string; path: string; ending: string };
}

function read<T>(file: string): T | undefined {
  try {
    return JSON.parse(readFileSync(file, "utf8")) as T;
  } catch {
    // Missing, or incomplete because packing was interrupted.
    return undefined;
  }
}

/** Copies a file if it has changed. Returns whether it has. */
function copy(from: string, to: string): boolean {
  const { size, atime, mtime } = statSync(from);
  const old = existsSync(to) ? statSync(to) : undefined;
  if (old?.size === size && Math.abs(+old.mtime - +mtime) < 2) return false;
  mkdirSync(dirname(to), { recursive: true });
  copyFileSync(from, to);
  utimesSync(to, atime, mtime);
  return true;
}
