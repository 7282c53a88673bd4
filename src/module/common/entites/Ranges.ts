import type { BinaryReader } from "@/extension/stream/BinaryReader";

/** Ranges of integers, both ends included. */
export class Ranges {
  constructor(readonly spans: readonly (readonly [from: number, to: number])[] = []) {}

  static parserData(reader: BinaryReader): Ranges {
    const spans: [number, number][] = [];
    const count = reader.readInt();
    for (let i = 0; i < count; i++) spans.push([reader.readInt(), reader.readInt()]);
    return new Ranges(spans);
  }

  contains(value: number): boolean {
    return this.spans.some(([from, to]) => value >= from && value <= to);
  }
}
