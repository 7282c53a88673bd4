import type { MessageClass } from "@/extension/socket/fields";
import { type Frame, writeFrame } from "@/extension/socket/Frame";
import { compress } from "@/extension/zlib/compress";

/** Network faults for tests. Full, closed and unopened servers are set in the world's `servers`. */
export interface Faults {
  /** Milliseconds before each answer of the game server. */
  delay?: number;
  compress?: boolean;
  /** Frames that still go out before a damaged one. */
  broken?: number;
  /** After `after` more answers, over HTTP or sockets, `times` are lost and their connections break. `of` limits it to one kind. */
  cut?: { after: number; times: number; of?: MessageClass };
}

/** Counts the next answer. Returns whether the network loses it. */
export function losesAnswer({ cut }: Faults, answer?: MessageClass): boolean {
  if (!cut?.times || (cut.of && cut.of !== answer)) return false;
  const isLost = !cut.after;
  if (isLost) cut.times--;
  else cut.after--;
  return isLost;
}

/** Writes a frame, compressed or damaged if a test wants that. */
export function frameWith(faults: Faults, frame: Omit<Frame, "compressed">): Uint8Array {
  const isCompressed = !!faults.compress;
  const bytes = writeFrame({ ...frame, compressed: isCompressed, body: isCompressed ? compress(frame.body) : frame.body });
  // The body is damaged, the head stays.
  if (faults.broken === 0) bytes.fill(0xff, 8);
  faults.broken = faults.broken ? faults.broken - 1 : undefined;
  return bytes;
}
