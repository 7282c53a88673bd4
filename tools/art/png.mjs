// Writes a PNG of at most 256 colours, a third as large as one of all: flat drawings have few, and many more only along their edges.
import { crc32, deflateSync } from "node:zlib";

const MOST = 256;

/** @param {{ pixels: Uint8Array, width: number, height: number }} image */
export function png({ pixels, width, height }) {
  const colours = new Uint32Array(pixels.buffer, pixels.byteOffset, width * height);
  /** @type {Map<number, number>} */
  const counts = new Map();
  for (const colour of colours) counts.set(colour, (counts.get(colour) ?? 0) + 1);
  const { palette, index } = reduce(counts);

  const rows = Buffer.alloc((width + 1) * height);
  for (let y = 0, from = 0; y < height; y++) {
    for (let x = 1; x <= width; x++) rows[y * (width + 1) + x] = /** @type {number} */ (index.get(colours[from++]));
  }
  const bytes = palette.map(bytesOf);
  // Pixels come multiplied by their opacity, files hold them whole.
  const whole = bytes.flatMap(([r, g, b, a]) => [r, g, b].map((value) => (a ? Math.min(255, Math.round((value * 255) / a)) : 0)));
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width, 0);
  head.writeUInt32BE(height, 4);
  head.set([8, 3], 8);
  return Buffer.concat([
    Buffer.from([137, 80, 78, 71, 13, 10, 26, 10]),
    chunk("IHDR", head),
    chunk("PLTE", Buffer.from(whole)),
    chunk("tRNS", Buffer.from(bytes.map(([, , , a]) => a))),
    chunk("IDAT", deflateSync(rows, { level: 9, memLevel: 9 })),
    chunk("IEND", Buffer.alloc(0)),
  ]);
}

const bytesOf = (/** @type {number} */ colour) => [colour & 255, (colour >> 8) & 255, (colour >> 16) & 255, colour >>> 24];

/**
 * Chooses the colours that would be missed most, by their pixels and their distance to those chosen, and finds each colour's place.
 * @param {Map<number, number>} counts
 */
function reduce(counts) {
  const all = [...counts].map(([colour, count]) => ({ colour, count, bytes: bytesOf(colour), far: 1e6, place: 0 }));
  /** @type {number[]} */
  const palette = [];
  while (palette.length < Math.min(MOST, all.length)) {
    const { colour, bytes } = all.reduce((most, one) => (one.far * one.count > most.far * most.count ? one : most));
    for (const one of all) {
      const far = one.bytes.reduce((sum, value, i) => sum + (value - bytes[i]) ** 2, 0);
      if (far < one.far) [one.far, one.place] = [far, palette.length];
    }
    palette.push(colour);
  }
  return { palette, index: new Map(all.map(({ colour, place }) => [colour, place])) };
}

/** @type {(type: string, data: Uint8Array) => Buffer} */
function chunk(type, data) {
  const body = Buffer.concat([Buffer.from(type, "latin1"), data]);
  const length = Buffer.alloc(4);
  length.writeUInt32BE(data.length);
  const sum = Buffer.alloc(4);
  sum.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, sum]);
}
