// Finds hand-made skeletons that the game can't show as they were drawn. It reads the form described in tools/art/skeleton.ts.
import { existsSync, readFileSync } from "node:fs";

/** Returns a line for each of them. Skeletons are the files with an atlas beside them. */
export function unreadableSkeletons(files: readonly string[]): string[] {
  return files.flatMap((file) => {
    const isSkeleton = /\.(json|skel)$/.test(file) && existsSync(file.replace(/\w+$/, "atlas"));
    const parts = isSkeleton ? unknownParts(file) : [];
    return parts.length ? `${file} won't look as drawn. The game doesn't know: ${parts.join(", ")}` : [];
  });
}

function unknownParts(file: string): string[] {
  if (file.endsWith(".skel")) return ["the binary form"];
  const text = readFileSync(file, "utf8");
  const version = /"spine"\s*:\s*"(?<version>\d[^"]*)"/.exec(text)?.groups?.version ?? "3.8";
  if (!version.startsWith("3.")) return [`version ${version}, only 3.8`];
  const found = text.matchAll(/"type"\s*:\s*"(mesh|linkedmesh|clipping)"|"(ik|transform|path)"\s*:\s*\[\s*\{/g);
  return [...new Set(Array.from(found, ([, type, constraint]) => type ?? `${constraint} constraints`))];
}
