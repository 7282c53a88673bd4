// Draws the pictures that art/pictures declares.
import { copyFileSync } from "node:fs";
import { basename } from "node:path";
import type { Pictures } from "../../art/kit";
import type { Picture } from "../art/atlas";
import { save } from "../files";

/** So many pictures have a page of their own. */
const FEW = 10;

export const inputs = ["art", "data/activity", "tools/art", "package-lock.json"];

export default async function pictures(folder: string): Promise<void> {
  const { drawPictures } = await import("../art/atlas");
  const { flatten } = await import("../../art/kit");
  const files = import.meta.glob<Pictures>("../../art/pictures/**/*.ts", { import: "default" });
  const bundles = new Map<string, Map<string, Map<string, Picture>>>();
  const paths = new Set<string>();
  for (const [file, load] of Object.entries(files)) {
    for (const [path, picture] of flatten(await load())) {
      if (paths.has(path)) throw new Error(`${path}: two pictures of one path`);
      paths.add(path);
      const [, bundle, name, top = ""] = /^([^/]+)\/(([^/]+)\/.+|.+)$/.exec(path)!;
      const groups = within(bundles, bundle!);
      within(groups, ["atlas", basename(file, ".ts"), top].filter(Boolean).join("-")).set(name!, picture);
    }
  }
  for (const [bundle, groups] of bundles) {
    const index = drawPictures(`${folder}/${bundle}`, together(groups));
    save(`${folder}/${bundle}/index.json`, JSON.stringify(index));
  }
  copyFileSync("art/LICENSE-emoji.txt", `${folder}/resources/LICENSE-emoji.txt`);
}

/** Pictures of one file and folder share pages, which so come with the first screen that shows one of them; those with few join others. */
function together(groups: Map<string, Map<string, Picture>>): Map<string, Map<string, Picture>> {
  const joined = new Map<string, Map<string, Picture>>();
  for (const [name, pictures] of groups) {
    const group = within(joined, pictures.size < FEW ? "atlas" : name);
    for (const [path, picture] of pictures) group.set(path, picture);
  }
  return joined;
}

function within<T>(maps: Map<string, Map<string, T>>, name: string): Map<string, T> {
  if (!maps.has(name)) maps.set(name, new Map());
  return maps.get(name)!;
}
