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

function isWhole(bytes: Uint8Array): boolean {
  let at = 0;
  while (at + HEAD <= bytes.length) at += Math.max(HEAD, sizeAt(bytes, at));
  return at === bytes.length;
}

/** Reads the frames of a link; one may be spread over several socket messages. */
export class FrameReader {
  /** The beginning of a frame whose end hasn't arrived yet. */
  private partialFrame = new Uint8Array();

  /** Yields the frames. Throws if the bytes aren't frames, and drops that socket message. */
  *read(bytes: Uint8Array): Iterable<Frame> {
    const { partialFrame } = this;
    let unread = bytes;
    // A message that is whole by itself doesn't continue the partial frame, which must have been damaged.
    if (partialFrame.length && !isWhole(bytes)) {
      unread = new Uint8Array(partialFrame.length + bytes.length);
      unread.set(partialFrame);
      unread.set(bytes, partialFrame.length);
    }
    this.partialFrame = new Uint8Array();
    while (unread.length >= HEAD) {
      const size = sizeAt(unread, 0);
      if (size < HEAD || size > MAX_FRAME) throw new Error("broken frame");
      if (size > unread.length) break;
      const [sid, module, command, compressed] = unread.subarray(4, HEAD) as unknown as [number, number, number, number];
      yield { sid, module, command, compressed: compressed === 1, body: unread.subarray(HEAD, size) };
      unread = unread.subarray(size);
    }
    this.partialFrame = unread.slice();
  }
}

/** Returns the frames of bytes that contain only whole ones; throws otherwise. */
export function readFrames(bytes: Uint8Array): Frame[] {
  if (!isWhole(bytes)) throw new Error("broken frame");
  return [...new FrameReader().read(bytes)];
}
