import type { BinaryReader } from "../BinaryReader";
import type { BinaryWriter } from "../BinaryWriter";
import type { StreamFieldType } from "../StreamFieldType";
import type { StreamMgr } from "../StreamMgr";

/** Writes and reads one kind of value. */
export interface IStreamParser<T = unknown> {
  /** Writes the tag and the payload. */
  write(writer: BinaryWriter, value: T): void;
  /** Writes the payload only. */
  writeToMap(writer: BinaryWriter, value: T): void;
  /** Reads a payload; its tag has been read. */
  read(reader: BinaryReader): T | null;
}

export abstract class StreamParser<T> implements IStreamParser<T> {
  constructor(
    protected readonly mgr: StreamMgr,
    private readonly type: StreamFieldType,
  ) {}

  write(writer: BinaryWriter, value: T): void {
    writer.writeByte(this.type);
    this.writeToMap(writer, value);
  }

  abstract writeToMap(writer: BinaryWriter, value: T): void;
  abstract read(reader: BinaryReader): T | null;
}

/** Writes whether there is a value, then the value. */
export function writeOptional<T>(writer: BinaryWriter, value: T | null | undefined, write: (value: T) => void): void {
  writer.writeBoolean(value != null);
  if (value != null) write(value);
}

/** Writes the output of `write` with its length in front. */
export function writeBlock(writer: BinaryWriter, write: () => void): void {
  const start = writer.offset;
  writer.writeInt(0);
  write();
  const end = writer.offset;
  writer.offset = start;
  writer.writeInt(end - start - 4);
  writer.offset = end;
}
