import { mkdir, writeFile } from "node:fs/promises";
import type { IncomingMessage } from "node:http";
import { join } from "node:path";
import { randomUUID } from "node:crypto";

const MAX_SIZE = 300_000;
const PNG = Buffer.from([0x89, 0x50, 0x4e, 0x47]);

/** Keeps a picture that a player has uploaded for their head; answers with its path, or nothing when it isn't one. */
export async function savePhoto(folder: string, request: IncomingMessage): Promise<string | undefined> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of request as AsyncIterable<Buffer>) {
    size += part.length;
    if (size > MAX_SIZE) return undefined;
    parts.push(part);
  }
  const bytes = Buffer.concat(parts);
  if (!bytes.subarray(0, PNG.length).equals(PNG)) return undefined;
  const path = `photos/${randomUUID()}.png`;
  await mkdir(join(folder, "photos"), { recursive: true });
  await writeFile(join(folder, path), bytes);
  return path;
}
