import { ClassUtils } from "../../basecore/ClassUtils";
import { Dictionary, type Key } from "../../basecore/Dictionary";
import { List } from "../../basecore/List";
import type { BinaryReader } from "../BinaryReader";
import type { BinaryWriter } from "../BinaryWriter";
import { StreamCShapeFieldType, StreamFieldType } from "../StreamFieldType";
import { StreamParser, writeBlock, writeOptional } from "./StreamParser";

/** Any value or none, with its own tag. */
export class StreamRootVoParser extends StreamParser<unknown> {
  writeToMap(writer: BinaryWriter, value: unknown): void {
    writeOptional(writer, value, () => this.mgr.getValueParser(value).write(writer, value));
  }

  read(reader: BinaryReader): unknown {
    return reader.readBoolean() ? this.mgr.getParser(reader.readByte()).read(reader) : null;
  }
}

type Fields = Record<string, unknown>;

/** A record of a registered class, or a plain one. */
export class StreamObjectParser extends StreamParser<Fields> {
  writeToMap(writer: BinaryWriter, value: Fields): void {
    writer.writeString(this.mgr.getTypeName(value));
    writeBlock(writer, () => {
      const names = Object.keys(value);
      writer.writeInt(names.length);
      for (const name of names) {
        const field = value[name];
        const parser = field == null ? undefined : this.mgr.getParserFromClassName(this.mgr.getTypeName(field));
        writer.writeString(name);
        writeOptional(writer, parser, () => parser!.write(writer, field));
      }
    });
  }

  read(reader: BinaryReader): Fields | null {
    const className = reader.readString();
    const size = reader.readInt();
    const value = className === "Object" ? {} : ClassUtils.getIns<Fields>(className);
    if (!value || size <= 0) {
      this.mgr.logWarning(`解析数据时找不到对应的类:[${className}]，舍弃数据`);
      reader.skip(Math.max(size, 0));
      return null;
    }
    for (let count = reader.readInt(); count > 0; count--) {
      const name = reader.readString();
      if (!reader.readBoolean()) continue;
      const field = this.mgr.getParser(reader.readByte()).read(reader);
      // Assigning it would change the record's prototype.
      if (name !== "__proto__") value[name] = field;
    }
    return value;
  }
}

export class StreamListParser extends StreamParser<List> {
  writeToMap(writer: BinaryWriter, list: List): void {
    const firstValue = list.getAnyValidValue();
    if (firstValue == null) {
      writer.writeInt(0);
      writer.writeString("unknown");
      return;
    }
    writer.writeInt(list.length);
    const parsers = new Set(list.filter((item) => item != null).map((item) => this.mgr.getValueParser(item)));
    // Elements of several kinds each carry their own tag.
    const className = parsers.size === 1 ? this.mgr.getTypeName(firstValue) : StreamCShapeFieldType.Any;
    const parser = this.mgr.getParserFromClassName(className)!;
    writer.writeString(className);
    writeBlock(writer, () => {
      for (const item of list) writeOptional(writer, item, () => parser.writeToMap(writer, item));
    });
  }

  read(reader: BinaryReader): List | null {
    const count = reader.readInt();
    const className = reader.readString();
    const list = new List();
    if (count <= 0) return list;
    const size = reader.readInt();
    const parser = this.mgr.getParserFromClassName(className);
    if (!parser) {
      reader.skip(size);
      return null;
    }
    for (let i = 0; i < count; i++) list.add(reader.readBoolean() ? parser.read(reader) : null);
    return list;
  }
}

export class StreamArrayParser extends StreamParser<unknown[]> {
  writeToMap(writer: BinaryWriter, array: unknown[]): void {
    const itemParser = this.mgr.getParser(StreamFieldType.RootVo);
    writer.writeInt(array.length);
    for (const item of array) itemParser.writeToMap(writer, item);
  }

  read(reader: BinaryReader): unknown[] {
    const itemParser = this.mgr.getParser(StreamFieldType.RootVo);
    const array: unknown[] = [];
    for (let count = reader.readInt(); count > 0; count--) array.push(itemParser.read(reader));
    return array;
  }
}

export class StreamDictionaryParser extends StreamParser<Dictionary> {
  writeToMap(writer: BinaryWriter, dictionary: Dictionary): void {
    const parser = this.mgr.getParser(StreamFieldType.RootVo);
    writer.writeInt(dictionary.length);
    for (const [key, value] of dictionary) {
      parser.writeToMap(writer, key);
      parser.writeToMap(writer, value);
    }
  }

  read(reader: BinaryReader): Dictionary {
    const parser = this.mgr.getParser(StreamFieldType.RootVo);
    const dictionary = new Dictionary();
    for (let count = reader.readInt(); count > 0; count--) {
      const key = parser.read(reader) as Key;
      dictionary.add(key, parser.read(reader));
    }
    return dictionary;
  }
}
