/** One message on the wire. A push has request id 0; a reply has its request's. */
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

/** The frames of one socket message, which holds whole ones; throws where it doesn't. */
export function readFrames(bytes: Uint8Array): Frame[] {
  const frames: Frame[] = [];
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  for (let at = 0; at < bytes.length; ) {
    const size = at + HEAD <= bytes.length ? view.getUint32(at, true) : 0;
    if (size < HEAD || size > MAX_FRAME || at + size > bytes.length) throw new Error("broken frame");
    const [sid, module, command, compressed] = bytes.subarray(at + 4, at + HEAD) as unknown as [number, number, number, number];
    frames.push({ sid, module, command, compressed: compressed === 1, body: bytes.subarray(at + HEAD, at + size) });
    at += size;
  }
  return frames;
}
