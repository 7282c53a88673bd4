import { mkdirSync, renameSync, writeFileSync } from "node:fs";
import type { IncomingMessage } from "node:http";
import { join } from "node:path";
import { digestOf } from "../../tools/files";
import type { Player } from "../Player";
import { profile } from "../profile";
import type { World } from "../World";

const MAX_SIZE = 300_000;
const PNG = Buffer.from([0x89, 0x50, 0x4e, 0x47]);

/** Saves an uploaded picture in place of the last one. Returns its path, or undefined if it's too large or not a PNG. */
export async function savePhoto(folder: string, { playerId }: Player, request: IncomingMessage): Promise<string | undefined> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of request as AsyncIterable<Buffer>) {
    size += part.length;
    if (size > MAX_SIZE) return undefined;
    parts.push(part);
  }
  const bytes = Buffer.concat(parts);
  if (!bytes.subarray(0, PNG.length).equals(PNG)) return undefined;
  const path = `photos/${playerId}.png`;
  mkdirSync(join(folder, "photos"), { recursive: true });
  writeFileSync(join(folder, `${path}.new`), bytes, { flush: true });
  renameSync(join(folder, `${path}.new`), join(folder, path));
  return `${path}?${digestOf(bytes)}`;
}

/** Also accepts the random names of older pictures. */
export const ownsPhoto = ({ playerId }: Player, file: string): boolean =>
  new RegExp(`^(${playerId}\\.png\\?\\w+|[\\w-]{36}\\.png)$`).test(file);

/** Updates the addresses of players' pictures, as the server's port may have changed. */
export function updatePhotoAddresses(world: World): void {
  for (const player of world.realPlayers) {
    const record = profile(player);
    record.avatar = record.avatar.replace(/^http:\/\/127\.0\.0\.1(:\d+)?\/photos\//, world.photoHost);
  }
}
