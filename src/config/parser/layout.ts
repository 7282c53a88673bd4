import { ClassUtils } from "@/extension/basecore/ClassUtils";
import type { BinaryReader } from "@/extension/stream/BinaryReader";
import type { BinaryWriter } from "@/extension/stream/BinaryWriter";
import type { AnyTable } from "../table/define";

/** The version of a bundle's data. */
export interface BundleHeader {
  branch: string;
  version: number;
}

/** Number of rows and bytes that follow a table's header. */
export interface TableHeader {
  count: number;
  size: number;
}

/** The bundle was packed for other tables or columns than this client's. */
export class NotMatch extends Error {}

export function writeBundleHeader(writer: BinaryWriter, tables: readonly AnyTable[], { branch, version }: BundleHeader): void {
  writer.writeString(branch);
  writer.writeInt(version);
  writer.writeInt(tables.length);
}

export function readBundleHeader(reader: BinaryReader, tables: readonly AnyTable[]): BundleHeader {
  const header = { branch: reader.readString(), version: reader.readInt() };
  const count = reader.readInt();
  if (count !== tables.length) throw new NotMatch(`${count} tables for ${tables.length} record classes`);
  return header;
}

export function writeTableHeader(writer: BinaryWriter, table: AnyTable, { count, size }: TableHeader): void {
  writer.writeString(ClassUtils.getClassName(table));
  writer.writeInt(layoutOf(table));
  writer.writeInt(count);
  writer.writeInt(size);
}

export function readTableHeader(reader: BinaryReader, table: AnyTable): TableHeader {
  const expected = ClassUtils.getClassName(table);
  const name = reader.readString();
  if (name !== expected) throw new NotMatch(`${name} stands in the place of ${expected}`);
  if (reader.readInt() !== layoutOf(table)) throw new NotMatch(`${name} was packed with other columns`);
  return { count: reader.readInt(), size: reader.readInt() };
}

/** Returns a hash of a table's columns, their order and kinds. */
function layoutOf(table: AnyTable): number {
  const columns = Object.entries(table.columns).map(([name, { kind }]) => `${name}:${kind}`);
  let hash = 0;
  for (const char of columns.join()) hash = (Math.imul(hash, 31) + char.codePointAt(0)!) | 0;
  return hash;
}
