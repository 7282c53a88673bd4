import { compress } from "./compress";

const HASH_VALUES = 4096;
const UNCONDITIONAL_MATCHLEN = 6;
const UNCOMPRESSED_END = 4;
/** The most bytes that one byte of compressed data can stand for. */
const EXPANSION = 85;

/**
 * Blocks in the QuickLZ 1.5 format, levels 1 and 3. They consist of literals, which are single bytes, and matches, which repeat earlier
 * bytes. A control word before each 31 of them has a bit for each, the lowest first: 1 for a match. Its highest bit marks its end.
 */
export class QuickLZ {
  static readonly HASH_VALUES = HASH_VALUES;
  static readonly MINOFFSET = 2;
  static readonly UNCONDITIONAL_MATCHLEN = UNCONDITIONAL_MATCHLEN;
  static readonly UNCOMPRESSED_END = UNCOMPRESSED_END;
  static readonly CWORD_LEN = 4;
  static readonly DEFAULT_HEADERLEN = 9;
  static readonly QLZ_POINTERS_1 = 1;
  static readonly QLZ_POINTERS_3 = 16;

  static headerLen(block: Uint8Array): number {
    return block[0]! & 2 ? 9 : 3;
  }

  /** Stores the lowest bytes of a value, low byte first. */
  static fast_write(bytes: Uint8Array, position: number, value: number, count: number): void {
    for (let i = 0; i < count; i++) bytes[position + i] = value >>> (8 * i);
  }

  static compress(bytes: Uint8Array): Uint8Array {
    return compress(bytes);
  }

  /** The bytes of a block; throws where it is damaged. */
  static decompress(block: Uint8Array): Uint8Array {
    const start = QuickLZ.headerLen(block);
    if (block.length < start) throw new Error("block without a header");
    const view = new DataView(block.buffer, block.byteOffset, start);
    const hasLongHeader = start === 9;
    const packed = hasLongHeader ? view.getUint32(1, true) : view.getUint8(1);
    const size = hasLongHeader ? view.getUint32(5, true) : view.getUint8(2);
    const stored = !(block[0]! & 1);
    const level = (block[0]! >> 2) & 3;
    if (packed < start || packed > block.length) throw new Error(`block of ${packed} bytes in ${block.length}`);
    // Checked before allocating, so that a damaged size can't use up the memory.
    if (size > (packed - start) * (stored ? 1 : EXPANSION)) throw new Error(`${size} bytes claimed by a block of ${packed}`);

    if (stored) return block.slice(start, start + size);
    if (level !== 1 && level !== 3) throw new Error(`block of level ${level}`);
    const out = new Uint8Array(size);
    const unpack = level === 1 ? unpack1 : unpack3;
    unpack(block.subarray(0, packed), start, out);
    return out;
  }
}

/** From here on, a block has only literals. */
const tailOf = (size: number): number => size - UNCONDITIONAL_MATCHLEN - UNCOMPRESSED_END - 1;

/** Level 1: a match names its source by the hash of the first three bytes. */
function unpack1(from: Uint8Array, at: number, out: Uint8Array): void {
  const size = out.length;
  const tail = tailOf(size);
  const places = new Int32Array(HASH_VALUES).fill(-1);
  let to = 0;
  let hashed = 0; // positions before this one are in `places`, or inside a match
  let word = 1;
  while (to < size) {
    if (word === 1) {
      word = wordAt(from, at);
      at += 4;
    }
    if (word & 1) {
      word >>>= 1;
      for (; hashed < to - 2; hashed++) places[hashAt(out, hashed)] = hashed;
      const token = from[at]! | (from[at + 1]! << 8);
      let length = (token & 15) + 2;
      at += 2;
      if (length === 2) length = from[at++]!;
      let source = places[token >> 4]!;
      const end = to + length;
      if (at > from.length || source < 0 || length < 3 || end > size) throw damaged();
      const start = to;
      while (to < end) out[to++] = out[source++]!;
      for (; hashed <= start; hashed++) places[hashAt(out, hashed)] = hashed;
      hashed = to;
    } else if (to < tail) {
      const run = Math.min(literalCount(word), tail - to);
      if (at + run > from.length) throw damaged();
      word >>>= run;
      for (const end = to + run; to < end; ) out[to++] = from[at++]!;
    } else return unpackTail(from, at, out, to, word);
  }
}

/** Level 3: a match names its source by the distance back. The lowest bits of its token tell how it's packed. */
function unpack3(from: Uint8Array, at: number, out: Uint8Array): void {
  const size = out.length;
  const tail = tailOf(size);
  let to = 0;
  let word = 1;
  while (to < size) {
    if (word === 1) {
      word = wordAt(from, at);
      at += 4;
    }
    if (word & 1) {
      word >>>= 1;
      const token = from[at]! | (from[at + 1]! << 8) | (from[at + 2]! << 16) | (from[at + 3]! << 24);
      let distance: number;
      let length = 3;
      if ((token & 3) === 0) {
        distance = (token >> 2) & 63;
        at += 1;
      } else if ((token & 3) === 1) {
        distance = (token >> 2) & 16383;
        at += 2;
      } else if ((token & 3) === 2) {
        distance = (token >> 6) & 1023;
        length += (token >> 2) & 15;
        at += 2;
      } else if ((token & 127) !== 3) {
        distance = (token >> 7) & 131071;
        length = ((token >> 2) & 31) + 2;
        at += 3;
      } else {
        distance = token >>> 15;
        length += (token >> 7) & 255;
        at += 4;
      }
      const end = to + length;
      if (at > from.length || distance === 0 || distance > to || end > size) throw damaged();
      for (; to < end; to++) out[to] = out[to - distance]!;
    } else if (to < tail) {
      const run = Math.min(literalCount(word), tail - to);
      if (at + run > from.length) throw damaged();
      word >>>= run;
      for (const end = to + run; to < end; ) out[to++] = from[at++]!;
    } else return unpackTail(from, at, out, to, word);
  }
}

/** The last bytes are literals; the control words between them are skipped. */
function unpackTail(from: Uint8Array, at: number, out: Uint8Array, to: number, word: number): void {
  for (; to < out.length; word >>>= 1) {
    if (word === 1) {
      at += 4;
      word = 2 ** 31;
    }
    if (at >= from.length) throw damaged();
    out[to++] = from[at++]!;
  }
}

/** Reads the next control word. One without items below its end bit would cause an endless loop. */
function wordAt(from: Uint8Array, at: number): number {
  const word = (from[at]! | (from[at + 1]! << 8) | (from[at + 2]! << 16) | (from[at + 3]! << 24)) >>> 0;
  if (at + 4 > from.length || word <= 1) throw damaged();
  return word;
}

/** How many literals a control word has before its next match or its end. */
const literalCount = (word: number): number => 31 - Math.clz32(word & -word);

const hashAt = (bytes: Uint8Array, at: number): number => {
  const threeBytes = bytes[at]! | (bytes[at + 1]! << 8) | (bytes[at + 2]! << 16);
  return ((threeBytes >> 12) ^ threeBytes) & (HASH_VALUES - 1);
};

const damaged = (): Error => new Error("damaged block");
