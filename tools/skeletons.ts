// Finds hand-made skeletons that the game can't show: those of other versions, broken ones, and those without their pictures.
import { existsSync, readFileSync } from "node:fs";
import { dirname, parse } from "node:path";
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
      const lacking = readSkeleton(file, readFileSync(atlas, "utf8"), isExternalArt(file.slice(folder.length + 1)));
      return lacking.length ? `${file} won't be shown whole: its atlas lacks ${lacking.join(", ")}` : [];
    } catch (error) {
      return `${file} won't be shown: ${(error as Error).message}`;
    }
  });
}

/** Reads a skeleton as the game does. Returns the names of its pictures that aren't in the atlas. */
function readSkeleton(file: string, atlas: string, isExternal: boolean): string[] {
  const json = file.endsWith(".skel") ? readBinary(readFileSync(file)) : (JSON.parse(readFileSync(file, "utf8")) as SkeletonJson);
  const pages = atlas.match(/^.+\.(png|jpe?g|webp)(?=\s*$)/gm) ?? [];
  if (!isExternal && pages.length > 1) throw new Error("only models in assets/model may have several pages");
  if (isExternal && !/^\s*\n/.test(atlas)) throw new Error("its atlas doesn't begin with an empty line");
  const { skins } = readRig(json, atlas, pages, pages.map((page) => new Texture(page, 1, 1)));
  // Of external models the game loads each page that follows an empty line, of others the one named like the skeleton.
  const isLoaded = (page: string): boolean =>
    isExternal
      ? [page, page.replace(/png$/, "svg")].some((name) => existsSync(`${dirname(file)}/${name}`))
      : parse(page).name === parse(file).name;
  const lostPage = pages.find((page) => !isLoaded(page));
  if (lostPage) throw new Error(`its atlas names another page, ${lostPage}`);
  const lacking = (Array.isArray(json.skins) ? json.skins : []).flatMap(({ name: skin, attachments = {} }) =>
    Object.entries(attachments).flatMap(([slot, entries]) => {
      const shown = skins.get(skin)!.attachments.get(slot)!;
      return Object.entries(entries).flatMap(([key, { name = key, path = name }]) => (shown.has(key) ? [] : path));
    }),
  );
  return [...new Set(lacking)];
}
