import type { BinaryReader } from "../BinaryReader";
import type { BinaryWriter } from "../BinaryWriter";
import type { StreamFieldType } from "../StreamFieldType";
import type { StreamMgr } from "../StreamMgr";

/** Writes and reads one kind of value. */
export interface IStreamParser<T = unknown> {
  /** The tag and the payload. */
  write(writer: BinaryWriter, value: T): void;
  /** The payload alone. */
  writeToMap(writer: BinaryWriter, value: T): void;
  /** A payload; its tag has been read. */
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

/** Whether there is a value, then the value. */
export function writeOptional<T>(writer: BinaryWriter, value: T | null | undefined, write: (value: T) => void): void {
  writer.writeBoolean(value != null);
  if (value != null) write(value);
}

/** The length of what `write` writes, then that. */
export function writeBlock(writer: BinaryWriter, write: () => void): void {
  const start = writer.offset;
  writer.writeInt(0);
  write();
  const end = writer.offset;
  writer.offset = start;
  writer.writeInt(end - start - 4);
  writer.offset = end;
}
