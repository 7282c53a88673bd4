// Finds hand-made skeletons that the game can't show: those of other versions, and broken ones.
import { existsSync, readFileSync } from "node:fs";
import { Texture } from "@/engine/assets";
import { readBinary } from "@/engine/skeleton/binary/readBinary";
import { readRig } from "@/engine/skeleton/readRig";
import type { SkeletonJson } from "@/engine/skeleton/SkeletonJson";
import { isExternalArt } from "@/extension/resources/externalArt";
import { list } from "./files";

/** Returns a line for each of them in a folder like `assets`. Skeletons are the files with an atlas beside them. */
export function unreadableSkeletons(folder: string): string[] {
  return list(folder).flatMap((file) => {
    const atlas = file.replace(/\w+$/, "atlas");
    if (!/\.(json|skel)$/.test(file) || !existsSync(atlas)) return [];
    try {
      readSkeleton(file, readFileSync(atlas, "utf8"), isExternalArt(file.slice(folder.length + 1)));
      return [];
    } catch (error) {
      return `${file} won't be shown: ${(error as Error).message}`;
    }
  });
}

/** Of external models the game loads each page that follows an empty line, of others a single one. */
function readSkeleton(file: string, atlas: string, isExternal: boolean): void {
  const json = file.endsWith(".skel") ? readBinary(readFileSync(file)) : (JSON.parse(readFileSync(file, "utf8")) as SkeletonJson);
  const pages = atlas.match(/^.+\.(png|jpe?g|webp)(?=\s*$)/gm) ?? [];
  if (!isExternal && pages.length > 1) throw new Error("only models in assets/model may have several pages");
  if (isExternal && !/^\s*\n/.test(atlas)) throw new Error("its atlas doesn't begin with an empty line");
  readRig(json, atlas, pages, pages.map((page) => new Texture(page, 1, 1)));
}
