import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readdirSync, statSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";

/** The files of a folder and all below it, or the file itself; none when there is nothing. Hidden files are left out. */
export function list(path: string): string[] {
  if (!existsSync(path)) return [];
  if (!statSync(path).isDirectory()) return [path];
  return readdirSync(path)
    .filter((name) => !name.startsWith("."))
    .sort()
    .flatMap((name) => list(`${path}/${name}`));
}

/** What a file's content is known by in addresses that browsers keep unasked. */
export const digestOf = (content: Uint8Array | string): string => createHash("sha1").update(content).digest("hex").slice(0, 8);

/** Writes a file, with the folders it needs. */
export function save(file: string, content: Uint8Array | string): void {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, content);
}
