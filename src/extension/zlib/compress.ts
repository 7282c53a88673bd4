/** The longest distance back to a match's source. */
const MAX_DISTANCE = (1 << 17) - 1;
/** How many earlier places are compared to find the longest match. */
const MAX_TRIES = 32;
/** No match begins in so many last bytes. */
const LITERALS_AT_END = 11;
/** No match reaches into so many last bytes. */
const UNMATCHED_AT_END = 4;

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
  const hasLongHeader = data.length + 3 > 255 || size > 255;
  const headerLength = hasLongHeader ? 9 : 3;
  const block = new Uint8Array(headerLength + data.length);
  const view = new DataView(block.buffer);
  block[0] = (shrinks ? 1 : 0) | (hasLongHeader ? 2 : 0) | (level << 2) | 0x40;
  if (hasLongHeader) {
    view.setUint32(1, block.length, true);
    view.setUint32(5, size, true);
  } else block.set([block.length, size], 1);
  block.set(data, headerLength);
  return block;
}

/** Literals and matches, 31 to a control word. */
class Items {
  readonly bytes: Uint8Array;
  length = 0;
  /** Where the current control word stands, and how many items it has. */
  private wordStart = 0;
  private wordItems = 31;

  constructor(source: Uint8Array) {
    // All literals: one byte each and four more for every 31.
    this.bytes = new Uint8Array(source.length + 4 * Math.ceil(source.length / 31) + 4);
  }

  addLiteral(byte: number): void {
    this.startItem();
    this.bytes[this.length++] = byte;
  }

  /** Appends a match whose token takes `count` bytes, low byte first. */
  addMatch(token: number, count: number): void {
    const item = this.startItem();
    this.bytes[this.wordStart + (item >> 3)]! |= 1 << (item & 7);
    for (let i = 0; i < count; i++) this.bytes[this.length++] = token >>> (8 * i);
  }

  /** Returns the next item's bit in the control word, and begins a new word after each 31 items. */
  private startItem(): number {
    if (this.wordItems === 31) {
      this.wordStart = this.length;
      this.length += 4;
      this.wordItems = 0;
      this.bytes[this.wordStart + 3] = 0x80;
    }
    return this.wordItems++;
  }
}

/** How many bytes from `b` on repeat those from `a` on. */
function matchLength(bytes: Uint8Array, a: number, b: number, limit: number): number {
  let length = 0;
  while (length < limit && bytes[a + length] === bytes[b + length]) length++;
  return length;
}

const threeBytes = (bytes: Uint8Array, at: number): number => bytes[at]! | (bytes[at + 1]! << 8) | (bytes[at + 2]! << 16);

/** Level 1: a match refers to its source by hash, so the hashes must be recorded exactly as the reader does. */
function pack1(bytes: Uint8Array, out: Items): void {
  const hash = (at: number): number => {
    const value = threeBytes(bytes, at);
    return ((value >> 12) ^ value) & 4095;
  };
  const places = new Int32Array(4096).fill(-1);
  let lastPlace = -1;
  const recordUpTo = (end: number): void => {
    while (lastPlace < end) {
      lastPlace++;
      places[hash(lastPlace)] = lastPlace;
    }
  };
  for (let at = 0; at < bytes.length; ) {
    let length = 0;
    if (at < bytes.length - LITERALS_AT_END) {
      recordUpTo(at - 3);
      const source = places[hash(at)]!;
      if (source >= 0) length = matchLength(bytes, source, at, Math.min(255, bytes.length - UNMATCHED_AT_END - at));
    }
    if (length < 3) {
      out.addLiteral(bytes[at]!);
      at++;
      continue;
    }
    const sourceBits = hash(at) << 4;
    if (length <= 17) out.addMatch(sourceBits | (length - 2), 2);
    else out.addMatch(sourceBits | (length << 16), 3);
    recordUpTo(at);
    at += length;
    lastPlace = at - 1;
  }
}

/** Level 3: a match refers to its source by the distance back. */
function pack3(bytes: Uint8Array, out: Items): void {
  /** The last place of each hash, and for each place the one before it with the same hash. */
  const lastPlaces = new Int32Array(1 << 16).fill(-1);
  const previousPlaces = new Int32Array(bytes.length);
  const hashAt = (at: number): number => Math.imul(threeBytes(bytes, at), 0x9e3779b1) >>> 16;
  const record = (at: number): void => {
    const hash = hashAt(at);
    previousPlaces[at] = lastPlaces[hash]!;
    lastPlaces[hash] = at;
  };
  for (let at = 0; at < bytes.length; ) {
    let length = 0;
    let distance = 0;
    if (at < bytes.length - LITERALS_AT_END) {
      const limit = Math.min(258, bytes.length - UNMATCHED_AT_END - at);
      let source = lastPlaces[hashAt(at)]!;
      for (let tries = 0; tries < MAX_TRIES && source >= 0 && at - source <= MAX_DISTANCE; tries++) {
        const sourceLength = matchLength(bytes, source, at, limit);
        if (sourceLength > length) {
          length = sourceLength;
          distance = at - source;
        }
        source = previousPlaces[source]!;
      }
    }
    if (length < 3 || (length === 3 && distance > 16383)) length = 1;
    if (length === 1) out.addLiteral(bytes[at]!);
    else if (length === 3 && distance <= 63) out.addMatch(distance << 2, 1);
    else if (length === 3) out.addMatch(1 | (distance << 2), 2);
    else if (length <= 18 && distance <= 1023) out.addMatch(2 | ((length - 3) << 2) | (distance << 6), 2);
    else if (length <= 33) out.addMatch(3 | ((length - 2) << 2) | (distance << 7), 3);
    else out.addMatch(3 | ((length - 3) << 7) | (distance << 15), 4);
    for (const end = at + length; at < end; at++) {
      if (at + 3 <= bytes.length) record(at);
    }
  }
}
