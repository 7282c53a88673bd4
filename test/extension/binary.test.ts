import { expect, test } from "vitest";
import { BInt } from "@/extension/stream/BInt";
import { BinaryReader } from "@/extension/stream/BinaryReader";
import { BinaryWriter } from "@/extension/stream/BinaryWriter";

test("every value comes back through the read of the same name, and a cut one throws", () => {
  const inner = new BinaryWriter();
  inner.writeString("\uFEFF英雄🐶");
  const writer = new BinaryWriter();
  writer.writeBoolean(true);
  writer.writeByte(7);
  expect([...writer.sourceBuffer]).toEqual([1, 7]);
  writer.writeInt(-2);
  for (const value of [-1, 2 ** 53 - 1, -(2 ** 40)]) writer.writeLong(value);
  writer.writeNumber(-2.5);
  writer.writeNumber();
  writer.writeString("x".repeat(100));
  writer.writeBinary(inner);

  const read = (bytes: Uint8Array): unknown[] => {
    const reader = new BinaryReader(bytes);
    return [
      ...[reader.readBoolean(), reader.readByte(), reader.readInt(), reader.readLong(), reader.readLong(), reader.readLong()],
      ...[reader.readNumber(), reader.readNumber(), reader.readString(), reader.readString(), reader.isReadEnd],
    ];
  };
  const values = [true, 7, -2, -1, 2 ** 53 - 1, -(2 ** 40), -2.5, 0, "x".repeat(100), "\uFEFF英雄🐶", true];
  // The bytes lie inside a bigger buffer, whose other bytes are never read.
  const around = new Uint8Array(writer.length + 20).fill(9);
  around.set(writer.sourceBuffer, 10);
  expect(read(around.subarray(10, 10 + writer.length))).toEqual(values);
  for (let size = 0; size < writer.length; size++) expect(() => read(around.subarray(10, 10 + size))).toThrow(RangeError);
});

test("a reader is empty before init and after clear", () => {
  const reader = new BinaryReader();
  expect([reader.length, reader.isReadEnd]).toEqual([0, true]);
  reader.init(new Uint8Array(4));
  reader.readByte();
  reader.clear();
  expect([reader.length, reader.offset, reader.isReadEnd]).toEqual([0, 0, true]);
});

test("whole numbers of any length compare and calculate", () => {
  const big = new BInt("12345678901234567890");
  const results = [big.add(10), big.sub("12345678901234567900"), big.div(-1000), big.reverse()];
  expect(results.join()).toBe("12345678901234567900,-10,-12345678901234567,9876543210987654321");
  expect(new BInt(5).isGreaterThan(3)).toBe(true);
  expect([new BInt(3).isGreaterThan(5), new BInt(-3).isLessThan(-3)]).toEqual([false, false]);
  const own = new BInt(-120);
  expect([own.length, own.toString(true)]).toEqual([3, "120"]);
  expect(own.addSelf(1).divSelf(2).reverseSelf().toString()).toBe("-95");
  expect(() => new BInt("1e5")).toThrow();
});
