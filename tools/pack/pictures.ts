// Draws the pictures that art/pictures declares.
import { copyFileSync, mkdirSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import type { Pictures } from "../../art/kit";

export const inputs = ["art", "tools/art", "package-lock.json"];

export default async function pictures(folder: string): Promise<void> {
  const { drawBundle } = await import("../art/atlas");
  const { flatten } = await import("../../art/kit");
  const declared = Object.values(import.meta.glob<Pictures>("../../art/pictures/**/*.ts", { import: "default" }));
  const bundles = new Map<string, Parameters<typeof drawBundle>[0]>();
  for (const load of declared) {
    for (const [path, picture] of flatten(await load())) {
      const [, bundle, name] = /^([^/]+)\/(.+)$/.exec(path)!;
      if (!bundles.has(bundle!)) bundles.set(bundle!, new Map());
      if (bundles.get(bundle!)!.has(name!)) throw new Error(`${path}: two pictures of one path`);
      bundles.get(bundle!)!.set(name!, picture);
    }
  }
  for (const [bundle, drawings] of bundles) {
    const save = (file: string, bytes: Uint8Array | string) => {
      const address = `${folder}/${bundle}/${file}`;
      mkdirSync(dirname(address), { recursive: true });
      writeFileSync(address, bytes);
    };
    save("index.json", JSON.stringify(drawBundle(drawings, save)));
  }
  copyFileSync("art/LICENSE-emoji.txt", `${folder}/resources/LICENSE-emoji.txt`);
}
