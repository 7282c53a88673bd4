import type { BinaryReader } from "@/extension/stream/BinaryReader";

/** Ranges of integers, both ends included. */
export class Ranges {
  constructor(readonly spans: readonly (readonly [from: number, to: number])[] = []) {}

  static parserData(reader: BinaryReader): Ranges {
    const spans: [number, number][] = [];
    for (let left = reader.readInt(); left > 0; left--) spans.push([reader.readInt(), reader.readInt()]);
    return new Ranges(spans);
  }

  contains(value: number): boolean {
    return this.spans.some(([from, to]) => value >= from && value <= to);
  }
}
