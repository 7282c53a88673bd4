import { joinBytes } from "../basecore/joinBytes";

/** One message on the wire. A reply has the `sid` of its request, a push has 0. */
export interface Frame {
  sid: number;
  module: number;
  command: number;
  compressed: boolean;
  body: Uint8Array;
}

/** size (4), request id (1), module id (1), command id (1), compressed (1), then the body; low byte first. */
const HEAD = 8;
export const MAX_FRAME = 16 << 20;

export function writeFrame({ sid, module, command, compressed, body }: Frame): Uint8Array {
  const bytes = new Uint8Array(HEAD + body.length);
  new DataView(bytes.buffer).setUint32(0, bytes.length, true);
  bytes.set([sid, module, command, compressed ? 1 : 0], 4);
  bytes.set(body, HEAD);
  return bytes;
}

const sizeAt = (bytes: Uint8Array, at: number): number => new DataView(bytes.buffer, bytes.byteOffset).getUint32(at, true);

const brokenFrame = (bytes: Uint8Array): Error => new Error(`broken frame, begins with ${bytes.subarray(0, HEAD).join(" ")}`);

/** Whether the bytes are frames without a rest. */
function isWhole(bytes: Uint8Array): boolean {
  let at = 0;
  while (at + HEAD <= bytes.length) {
    const size = sizeAt(bytes, at);
    if (size < HEAD) return false;
    at += size;
  }
  return at === bytes.length;
}

/** Reads the frames of a link; one may be spread over several socket messages. */
export class FrameReader {
  /** The beginning of a frame whose end hasn't arrived yet. */
  private pieces: Uint8Array[] = [];
  /** Bytes that have to arrive before the pieces are worth reading. */
  private missing = 0;

  /** Yields the frames. Throws after them if others are damaged, and drops those. */
  *read(bytes: Uint8Array): Iterable<Frame> {
    // A message that is whole by itself doesn't continue the frame begun before, which must have been damaged.
    const damaged = bytes.length && isWhole(bytes) ? this.pieces.splice(0) : [];
    this.missing = damaged.length ? 0 : this.missing - bytes.length;
    this.pieces.push(bytes);
    if (this.missing > 0) return;
    let unread = joinBytes(this.pieces.splice(0));
    while (unread.length >= HEAD) {
      const size = sizeAt(unread, 0);
      if (size < HEAD || size > MAX_FRAME) throw brokenFrame(unread);
      if (size > unread.length) break;
      const [sid, module, command, compressed] = unread.subarray(4, HEAD) as unknown as [number, number, number, number];
      yield { sid, module, command, compressed: compressed === 1, body: unread.subarray(HEAD, size) };
      unread = unread.subarray(size);
    }
    if (unread.length) this.pieces.push(unread);
    this.missing = (unread.length < HEAD ? HEAD : sizeAt(unread, 0)) - unread.length;
    if (damaged.length) throw brokenFrame(joinBytes(damaged));
  }
}

/** Returns the frames of bytes that contain only whole ones; throws otherwise. */
export function readFrames(bytes: Uint8Array): Frame[] {
  if (!isWhole(bytes)) throw brokenFrame(bytes);
  return [...new FrameReader().read(bytes)];
}
