import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readdirSync, statSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";

/** Returns all files below a folder, or the file itself; empty if there is nothing. Skips hidden files. */
export function list(path: string): string[] {
  if (!existsSync(path)) return [];
  if (!statSync(path).isDirectory()) return [path];
  return readdirSync(path)
    .filter((name) => !name.startsWith("."))
    .sort()
    .flatMap((name) => list(`${path}/${name}`));
}

/** Returns a short content hash, used in URLs that browsers can cache. */
export const digestOf = (content: Uint8Array | string): string => createHash("sha1").update(content).digest("hex").slice(0, 8);

/** Writes a file and creates missing folders. */
export function save(file: string, content: Uint8Array | string): void {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, content);
}
