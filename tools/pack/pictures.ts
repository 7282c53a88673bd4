// Draws the pictures that art/pictures declares.
import { copyFileSync, existsSync, readFileSync } from "node:fs";
import { basename } from "node:path";
import type { Pictures } from "../../art/kit";
import type { Picture } from "../art/atlas";
import { list, save } from "../files";

/** So many pictures have a page of their own. */
const FEW = 10;
/** The first screens, whose share of the common pictures has a page of its own: they needn't wait for the others. */
const FIRST = {
  "atlas-login": ["assets/login/prefabs"],
  "atlas-main": [
    "main/prefabs/mainView", "hangup/prefabs/hangUpView", "hangup/prefabs/view/mainButton", "hangup/prefabs/view/mainButton2",
    "chat/prefabs/view/guildChatView",
  ].map((name) => `assets/${name}.json`),
};

export const inputs = ["art", "data/activity", "tools/art", "package-lock.json", ...Object.values(FIRST).flat()];

export default async function pictures(folder: string): Promise<void> {
  const { drawPictures } = await import("../art/atlas");
  const { flatten } = await import("../../art/kit");
  const files = import.meta.glob<Pictures>("../../art/pictures/**/*.ts", { import: "default" });
  const bundles = new Map<string, Map<string, Map<string, Picture>>>();
  const paths = new Set<string>();
  const first = new Map<string, string>();
  for (const [page, prefabs] of Object.entries(FIRST)) {
    for (const picture of commonPictures(prefabs.flatMap(list))) if (!first.has(picture)) first.set(picture, page);
  }
  for (const [file, load] of Object.entries(files)) {
    for (const [path, picture] of flatten(await load())) {
      if (paths.has(path)) throw new Error(`${path}: two pictures of one path`);
      paths.add(path);
      const [, bundle, name, top = ""] = /^([^/]+)\/(([^/]+)\/.+|.+)$/.exec(path)!;
      const groups = within(bundles, bundle!);
      const page = first.get(path) ?? ["atlas", basename(file, ".ts"), top].filter(Boolean).join("-");
      within(groups, page).set(name!, picture);
    }
  }
  for (const [bundle, groups] of bundles) {
    const index = drawPictures(`${folder}/${bundle}`, together(groups));
    save(`${folder}/${bundle}/index.json`, JSON.stringify(index));
  }
  copyFileSync("art/LICENSE-emoji.txt", `${folder}/resources/LICENSE-emoji.txt`);
}

/** What prefabs name of the bundle that all screens share, as do the prefabs that they are made of. */
function commonPictures(prefabs: readonly string[]): string[] {
  return prefabs.flatMap((file) => {
    const named = readFileSync(file, "utf8").match(/(?<=")resources\/[^"]+/g) ?? [];
    const parts = named.map((path) => `assets/${path}.json`).filter(existsSync);
    return [...named, ...commonPictures(parts)];
  });
}

/** Pictures of one file and folder share pages, which so come with the first screen that shows one of them; those with few join others. */
function together(groups: Map<string, Map<string, Picture>>): Map<string, Map<string, Picture>> {
  const joined = new Map<string, Map<string, Picture>>();
  for (const [name, pictures] of groups) {
    const group = within(joined, pictures.size < FEW && !(name in FIRST) ? "atlas" : name);
    for (const [path, picture] of pictures) group.set(path, picture);
  }
  return joined;
}

function within<T>(maps: Map<string, Map<string, T>>, name: string): Map<string, T> {
  if (!maps.has(name)) maps.set(name, new Map());
  return maps.get(name)!;
}
