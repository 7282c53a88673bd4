import type { BinaryReader } from "@/extension/stream/BinaryReader";

export class Vector2 {
  constructor(
    readonly x = 0,
    readonly y = 0,
  ) {}

  static parserData(reader: BinaryReader): Vector2 {
    return new Vector2(reader.readNumber(), reader.readNumber());
  }
}
