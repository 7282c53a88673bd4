import { expect, test } from "vitest";
import { compress } from "@/extension/zlib/compress";
import { QuickLZ } from "@/extension/zlib/QuickLZ";

const codes = (text: string): number[] => [...new TextEncoder().encode(text)];
const block = (flags: number, size: number, body: number[]): Uint8Array => new Uint8Array([flags, body.length + 3, size, ...body]);

/** Rows like those of a table: counters, repeated words, some Chinese, runs of many lengths. */
const table = new TextEncoder().encode(
  Array.from({ length: 1500 }, (_, i) => `${i},${(i * 7919) % 1013},英雄${i % 37},${"ab".repeat(i % 150)}|`).join(""),
);

test("stored blocks have a short or a long header", () => {
  expect(QuickLZ.decompress(new Uint8Array([0x44, 6, 3, 97, 98, 99]))).toEqual(new Uint8Array(codes("abc")));
  expect(QuickLZ.decompress(new Uint8Array([0x46, 12, 0, 0, 0, 3, 0, 0, 0, 97, 98, 99]))).toEqual(new Uint8Array(codes("abc")));
  expect([0x4b, 0x49].map((flags) => QuickLZ.headerLen(new Uint8Array([flags])))).toEqual([9, 3]);
});

// Eight literals, one match, eleven last literals. "abc" has the hash 0x457.
test.each<[string, number, number[], number]>([
  ["level 1, two bytes", 0x45, [0x71, 0x45], 3],
  ["level 1, three bytes", 0x45, [0x70, 0x45, 40], 40],
  ["level 3, one byte", 0x4d, [0x20], 3],
  ["level 3, two bytes, far", 0x4d, [0x21, 0], 3],
  ["level 3, two bytes, longer", 0x4d, [0x1a, 0x02], 9],
  ["level 3, three bytes", 0x4d, [0x4b, 0x04, 0], 20],
  ["level 3, four bytes", 0x4d, [0x83, 0x12, 0x04, 0], 40],
])("a match token of %s", (_, flags, token, length) => {
  const body = [0, 1, 0, 0x80, ...codes("abcdefgh"), ...token, ...codes("01234567890")];
  const text = "abcdefgh" + "abcdefgh".repeat(5).slice(0, length) + "01234567890";
  expect([...QuickLZ.decompress(block(flags, text.length, body))]).toEqual(codes(text));
});

test("level 1 remembers the first position of a match and none inside it", () => {
  // "bcd" (hash 0x524) is now found in the first match, "cde" (0x235) still before it.
  const matches = [0x42, 0x52, 0x53, 0x23, 0x45, 0x52];
  const body = [0x80, 3, 0, 0x80, ...codes("abcdefg"), ...matches, ...codes("01234567890")];
  const text = "abcdefg" + "bcde" + "cdefg" + "bcdecde" + "01234567890";
  expect(String.fromCharCode(...QuickLZ.decompress(block(0x45, text.length, body)))).toBe(text);
});

test("a match may run over itself, and the last literals skip their control words", () => {
  const [first, rest] = ["1".repeat(29), "23456"];
  const body = [2, 0, 0, 0x80, ...codes("x"), 0x5e, 0, ...codes(first), 9, 9, 9, 9, ...codes(rest)];
  expect([...QuickLZ.decompress(block(0x4d, 45, body))]).toEqual(codes("x".repeat(11) + first + rest));
});

test.each([1, 3] as const)("level %i gives back 100 kB and short texts exactly", (level) => {
  const packed = compress(table, level);
  expect(table.length).toBeGreaterThan(100_000);
  expect(packed.length).toBeLessThan(table.length / 3);
  const same = (a: Uint8Array, b: Uint8Array): boolean => Buffer.compare(a, b) === 0;
  expect(same(QuickLZ.decompress(packed), table)).toBe(true);
  const sizes = Array.from({ length: 300 }, (_, size) => size);
  expect(sizes.filter((size) => !same(QuickLZ.decompress(compress(table.subarray(0, size), level)), table.subarray(0, size)))).toEqual([]);
});

test.each([1, 3] as const)("level %i refuses a block cut at any byte, whatever size it claims", (level) => {
  const packed = compress(table.subarray(0, 3000), level);
  for (let size = 0; size < packed.length; size++) {
    const cut = packed.slice(0, size);
    expect(() => QuickLZ.decompress(cut)).toThrow();
    if (size >= 9) new DataView(cut.buffer).setUint32(1, size, true);
    expect(() => QuickLZ.decompress(cut)).toThrow();
  }
});

test.each([0x46, 0x47, 0x4f])("a header %i that claims 4 GB is refused before any allocation", (flags) => {
  const claim = new Uint8Array([flags, 13, 0, 0, 0, 255, 255, 255, 255, 0, 0, 0, 0x80]);
  expect(() => QuickLZ.decompress(claim)).toThrow(/claimed/);
});

test("a control word that holds nothing is refused, not read for ever", () => {
  const literals = Array<number>(31).fill(7);
  const block = new Uint8Array([0x4f, 50, 0, 0, 0, 100, 0, 0, 0, 0, 0, 0, 0x80, ...literals, 1, 0, 0, 0, 4, 0]);
  expect(() => QuickLZ.decompress(block)).toThrow("damaged");
});
