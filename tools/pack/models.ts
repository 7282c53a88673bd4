// Builds the skeletons declared in art/models: for each a JSON file, an atlas and a page of the same name.
import { basename } from "node:path";
import type { Model } from "../art/skeleton";
import { save } from "../files";

export const inputs = ["art", "tools/art", "package-lock.json"];

export default async function models(folder: string): Promise<void> {
  const { drawing } = await import("../art/atlas");
  const { skeletonFiles } = await import("../art/skeleton");
  for (const load of Object.values(import.meta.glob<Record<string, Model>>("../../art/models/*.ts", { import: "default" }))) {
    for (const [path, model] of Object.entries(await load())) {
      const { page, ...files } = skeletonFiles(basename(path), model);
      for (const [ending, content] of Object.entries(files)) save(`${folder}/${path}.${ending}`, content);
      save(`${folder}/${path}.svg`, drawing(page));
    }
  }
}
