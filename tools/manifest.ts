// Writes the manifests for a native build's hot update: FOLDER [BUNDLE …], where the bundles are those that small packages
// omit. The folder then is the app's content and, on the resource host, the update.
import { createHash } from "node:crypto";
import { existsSync, readFileSync, renameSync, rmSync } from "node:fs";
import type { Manifest } from "@/extension/update/Manifest";
import { Advice } from "./Advice";
import { list, save } from "./files";
import { numR } from "./version";

export default function manifest([folder, ...leftOut]: string[]): void {
  if (!folder) throw new Advice("name the folder of the native build");
  writeManifests(folder, numR, leftOut);
}

export function writeManifests(folder: string, version: string, leftOut: string[] = []): void {
  for (const file of list(folder)) if (/\/(\w+\.manifest|src\/exclude_bundle\.\w+\.json)$/.test(file)) rmSync(file);
  // Web pages use another name for it.
  const folders = `${folder}/assets/version.${version}.json`;
  if (existsSync(folders)) renameSync(folders, `${folder}/assets/version_${version}.json`);
  const files = list(folder).map((file) => file.slice(folder.length + 1));
  writeManifest(folder, version, "", files);
  if (!leftOut.length) return;
  const bundles = `src/exclude_bundle.${version}.json`;
  save(`${folder}/${bundles}`, JSON.stringify(leftOut));
  const small = files.filter((file) => !leftOut.some((name) => file.startsWith(`assets/${name}/`)));
  writeManifest(folder, version, "_small", [...small, bundles]);
}

function writeManifest(folder: string, version: string, kind: string, files: string[]): void {
  const assets: Manifest["assets"] = {};
  for (const file of files) {
    const bytes = readFileSync(`${folder}/${file}`);
    assets[file] = { digest: createHash("md5").update(bytes).digest("hex"), size: bytes.length };
  }
  const head: Manifest = { gameinfo: version, version };
  const whole = JSON.stringify({ ...head, assets });
  save(`${folder}/gameinfo${kind}_${version}.manifest`, JSON.stringify(head));
  save(`${folder}/project${kind}_${version}.manifest`, whole);
  save(`${folder}/src/project${kind}.manifest`, whole);
}
