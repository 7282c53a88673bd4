// Draws the pictures declared in art/pictures. Those of one source file and folder share textures, which load together.
import { copyFileSync } from "node:fs";
import { basename } from "node:path";
import type { Pictures } from "../../art/kit";
import type { Picture } from "../art/atlas";
import { save } from "../files";
import { firstScreens } from "../firstScreens";

/** Groups with fewer pictures are merged into one. */
const FEW = 10;
/** Prefix of the groups for the first screens, which are kept small to load quickly. */
const FIRST = "first-";

export const inputs = [
  "art", "data/activity", "data/fortress", "tools/art", "tools/firstScreens.ts", "package-lock.json",
  // Pictures of boards depend on the positions in the game's code.
  "src/module/guild_war/types", "src/rules/activity/dice.ts", "src/rules/activity/treasureHunt.ts", "src/rules/pipes.ts",
  ...["login", "main", "guide", "hangup", "chat", "battle", "resources"].map((bundle) => `assets/${bundle}/prefabs`),
];

export default async function pictures(folder: string): Promise<void> {
  const { drawPictures } = await import("../art/atlas");
  const { flatten } = await import("../../art/kit");
  const files = import.meta.glob<Pictures>("../../art/pictures/**/*.ts", { import: "default" });
  const bundles = new Map<string, Map<string, Map<string, Picture>>>();
  const seenPaths = new Set<string>();
  const firstGroups = new Map(firstScreens().flatMap(({ screen, paths }) => paths.map((path) => [path, FIRST + screen])));
  for (const [file, load] of Object.entries(files)) {
    for (const [path, picture] of flatten(await load())) {
      if (seenPaths.has(path)) throw new Error(`${path}: two pictures of one path`);
      seenPaths.add(path);
      const [, bundle, name, top = ""] = /^([^/]+)\/(([^/]+)\/.+|.+)$/.exec(path)!;
      const groups = within(bundles, bundle!);
      const group = firstGroups.get(path) ?? ["atlas", basename(file, ".ts"), top].filter(Boolean).join("-");
      within(groups, group).set(name!, picture);
    }
  }
  for (const [bundle, groups] of bundles) {
    const index = drawPictures(`${folder}/${bundle}`, mergeSmall(groups));
    save(`${folder}/${bundle}/index.json`, JSON.stringify(index));
  }
  copyFileSync("art/LICENSE-emoji.txt", `${folder}/resources/LICENSE-emoji.txt`);
}

function mergeSmall(groups: Map<string, Map<string, Picture>>): Map<string, Map<string, Picture>> {
  const joined = new Map<string, Map<string, Picture>>();
  for (const [name, pictures] of groups) {
    const group = within(joined, pictures.size < FEW && !name.startsWith(FIRST) ? "atlas" : name);
    for (const [path, picture] of pictures) group.set(path, picture);
  }
  return joined;
}

function within<T>(maps: Map<string, Map<string, T>>, name: string): Map<string, T> {
  if (!maps.has(name)) maps.set(name, new Map());
  return maps.get(name)!;
}
