import type { BinaryReader } from "@/extension/stream/BinaryReader";

/** So many of one thing: entity type, code in that type's table, amount. */
export class EntityLO {
  constructor(
    readonly type: number,
    readonly code: number,
    readonly num: number,
  ) {}

  static parserData(reader: BinaryReader): EntityLO {
    return new EntityLO(reader.readInt(), reader.readInt(), reader.readLong());
  }
}
