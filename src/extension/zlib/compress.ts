const MAX_WINDOW = (1 << 17) - 1;
const CHAIN = 32;

/** A QuickLZ block of these bytes. Level 3 packs tighter; what doesn't shrink is stored. */
export function compress(bytes: Uint8Array, level: 1 | 3 = 3): Uint8Array {
  const body = new Items(bytes);
  if (level === 1) pack1(bytes, body);
  else pack3(bytes, body);
  return body.length < bytes.length ? block(level, bytes.length, body.bytes.subarray(0, body.length)) : store(bytes, level);
}

/** Returns a block with the bytes uncompressed, for files that servers compress in transit: that shrinks them more. */
export const store = (bytes: Uint8Array, level: 1 | 3 = 3): Uint8Array => block(level, bytes.length, bytes);

function block(level: number, size: number, data: Uint8Array): Uint8Array {
  const shrinks = data.length < size;
  const long = data.length + 3 > 255 || size > 255;
  const head = long ? 9 : 3;
  const block = new Uint8Array(head + data.length);
  const view = new DataView(block.buffer);
  block[0] = (shrinks ? 1 : 0) | (long ? 2 : 0) | (level << 2) | 0x40;
  if (long) {
    view.setUint32(1, block.length, true);
    view.setUint32(5, size, true);
  } else block.set([block.length, size], 1);
  block.set(data, head);
  return block;
}

/** Literals and matches, 31 to a control word. */
class Items {
  readonly bytes: Uint8Array;
  length = 0;
  private word = 0;
  private flags = 31;

  constructor(source: Uint8Array) {
    // All literals: one byte each and four more for every 31.
    this.bytes = new Uint8Array(source.length + 4 * Math.ceil(source.length / 31) + 4);
  }

  /** Appends an item of `count` bytes, low byte first. */
  add(match: boolean, token: number, count: number): void {
    if (this.flags === 31) {
      this.word = this.length;
      this.length += 4;
      this.flags = 0;
      this.bytes[this.word + 3] = 0x80;
    }
    if (match) this.bytes[this.word + (this.flags >> 3)]! |= 1 << (this.flags & 7);
    this.flags++;
    for (let i = 0; i < count; i++) this.bytes[this.length++] = token >>> (8 * i);
  }
}

/** How many bytes from `b` on repeat those from `a` on. */
function common(bytes: Uint8Array, a: number, b: number, limit: number): number {
  let length = 0;
  while (length < limit && bytes[a + length] === bytes[b + length]) length++;
  return length;
}

const three = (bytes: Uint8Array, at: number): number => bytes[at]! | (bytes[at + 1]! << 8) | (bytes[at + 2]! << 16);

/** Level 1: a match refers to its source by hash, so the hashes must be recorded exactly as the reader does. */
function pack1(bytes: Uint8Array, out: Items): void {
  const hash = (at: number): number => {
    const v = three(bytes, at);
    return ((v >> 12) ^ v) & 4095;
  };
  const seen = new Int32Array(4096).fill(-1);
  let last = -1;
  const see = (upTo: number): void => {
    while (last < upTo) seen[hash(++last)] = last;
  };
  for (let at = 0; at < bytes.length; ) {
    let length = 0;
    if (at < bytes.length - 11) {
      see(at - 3);
      const source = seen[hash(at)]!;
      if (source >= 0) length = common(bytes, source, at, Math.min(255, bytes.length - 4 - at));
    }
    if (length < 3) {
      out.add(false, bytes[at++]!, 1);
      continue;
    }
    const name = hash(at) << 4;
    if (length <= 17) out.add(true, name | (length - 2), 2);
    else out.add(true, name | (length << 16), 3);
    see(at);
    at += length;
    last = at - 1;
  }
}

/** Level 3: a match refers to its source by the distance back. */
function pack3(bytes: Uint8Array, out: Items): void {
  const heads = new Int32Array(1 << 16).fill(-1);
  const earlier = new Int32Array(bytes.length);
  const hash = (at: number): number => Math.imul(three(bytes, at), 0x9e3779b1) >>> 16;
  const see = (at: number): void => {
    const h = hash(at);
    earlier[at] = heads[h]!;
    heads[h] = at;
  };
  for (let at = 0; at < bytes.length; ) {
    let length = 0;
    let distance = 0;
    if (at < bytes.length - 11) {
      const limit = Math.min(258, bytes.length - 4 - at);
      let source = heads[hash(at)]!;
      for (let tries = CHAIN; tries && source >= 0 && at - source <= MAX_WINDOW; tries--, source = earlier[source]!) {
        const found = common(bytes, source, at, limit);
        if (found > length) [length, distance] = [found, at - source];
      }
    }
    if (length < 3 || (length === 3 && distance > 16383)) length = 1;
    if (length === 1) out.add(false, bytes[at]!, 1);
    else if (length === 3 && distance <= 63) out.add(true, distance << 2, 1);
    else if (length === 3) out.add(true, 1 | (distance << 2), 2);
    else if (length <= 18 && distance <= 1023) out.add(true, 2 | ((length - 3) << 2) | (distance << 6), 2);
    else if (length <= 33) out.add(true, 3 | ((length - 2) << 2) | (distance << 7), 3);
    else out.add(true, 3 | ((length - 3) << 7) | (distance << 15), 4);
    for (const end = at + length; at < end; at++) if (at + 3 <= bytes.length) see(at);
  }
}
