// Draws the pictures that art/pictures declares.
import { copyFileSync } from "node:fs";
import type { Pictures } from "../../art/kit";
import type { Picture } from "../art/atlas";
import { save } from "../files";

export const inputs = ["art", "tools/art", "package-lock.json"];

export default async function pictures(folder: string): Promise<void> {
  const { drawPictures } = await import("../art/atlas");
  const { flatten } = await import("../../art/kit");
  const declared = Object.values(import.meta.glob<Pictures>("../../art/pictures/**/*.ts", { import: "default" }));
  const bundles = new Map<string, Map<string, Picture>>();
  for (const load of declared) {
    for (const [path, picture] of flatten(await load())) {
      const [, bundle, name] = /^([^/]+)\/(.+)$/.exec(path)!;
      if (!bundles.has(bundle!)) bundles.set(bundle!, new Map());
      if (bundles.get(bundle!)!.has(name!)) throw new Error(`${path}: two pictures of one path`);
      bundles.get(bundle!)!.set(name!, picture);
    }
  }
  for (const [bundle, drawings] of bundles) {
    const index = await drawPictures(`${folder}/${bundle}`, "atlas", drawings);
    save(`${folder}/${bundle}/index.json`, JSON.stringify(index));
  }
  copyFileSync("art/LICENSE-emoji.txt", `${folder}/resources/LICENSE-emoji.txt`);
}
