import { ClassUtils } from "../basecore/ClassUtils";
import { ins } from "../basecore/state";
import { BaseLog } from "../log/BaseLog";
import { BinaryReader } from "./BinaryReader";
import { BinaryWriter } from "./BinaryWriter";
import { StreamArrayParser, StreamDictionaryParser, StreamListParser, StreamObjectParser, StreamRootVoParser } from "./parsers/containers";
import { StreamBooleanParser, StreamEnumParser, StreamIntParser, StreamNumberParser, StreamStringParser } from "./parsers/scalars";
import type { IStreamParser } from "./parsers/StreamParser";
import { StreamColor, StreamVector2Parser, StreamVector3Parser } from "./parsers/vectors";
import { StreamCShapeFieldType as Plain, StreamFieldType as Type } from "./StreamFieldType";

/** Turns a graph of objects into self-describing bytes and back. Classes are rebuilt by their registered names. */
export class StreamMgr extends BaseLog {
  static get Ins(): StreamMgr {
    return ins(StreamMgr);
  }

  private readonly parsers: Record<Type, IStreamParser> = {
    [Type.RootVo]: new StreamRootVoParser(this, Type.RootVo),
    [Type.Object]: new StreamObjectParser(this, Type.Object),
    [Type.List]: new StreamListParser(this, Type.List),
    [Type.Dictionary]: new StreamDictionaryParser(this, Type.Dictionary),
    [Type.Array]: new StreamArrayParser(this, Type.Array),
    [Type.Number]: new StreamNumberParser(this, Type.Number),
    [Type.Int]: new StreamIntParser(this, Type.Int),
    [Type.Boolean]: new StreamBooleanParser(this, Type.Boolean),
    [Type.String]: new StreamStringParser(this, Type.String),
    [Type.Enum]: new StreamEnumParser(this, Type.Enum),
    [Type.Vector2]: new StreamVector2Parser(this, Type.Vector2),
    [Type.Vector3]: new StreamVector3Parser(this, Type.Vector3),
    [Type.Color]: new StreamColor(this, Type.Color),
  };

  private readonly types = new Map<string, Type>([
    [Plain.Any, Type.RootVo],
    [Plain.Int, Type.Int],
    [Plain.Number, Type.Number],
    [Plain.Boolean, Type.Boolean],
    [Plain.String, Type.String],
    ...([Type.Object, Type.List, Type.Dictionary, Type.Array, Type.Vector2, Type.Vector3, Type.Color] as const).map(
      (type) => [Type[type], type] as const,
    ),
  ]);

  /** Returns the bytes of an object graph; throws if the root or a list contains an unsupported value. */
  getBytes(root: unknown): Uint8Array {
    const writer = new BinaryWriter();
    this.parsers[Type.RootVo].write(writer, root);
    return writer.sourceBuffer.slice();
  }

  /** Returns the object graph of a stream, or null when the stream is damaged. */
  getVo<T = unknown>(bytes: Uint8Array): T | null {
    const reader = new BinaryReader(bytes);
    try {
      return this.getParser(reader.readByte()).read(reader) as T | null;
    } catch (error) {
      this.logError("解析数据失败", error);
      return null;
    }
  }

  getParser(type: Type): IStreamParser {
    const parser = this.parsers[type];
    if (!parser) throw new Error(`no parser for tag ${type}`);
    return parser;
  }

  getParserFromClassName(className: string): IStreamParser | undefined {
    const type = this.types.get(className) ?? (ClassUtils.getClass(className) && Type.Object);
    return type === undefined ? undefined : this.parsers[type];
  }

  /** Returns a value's parser; throws if there is none. */
  getValueParser(value: unknown): IStreamParser {
    const className = this.getTypeName(value);
    const parser = this.getParserFromClassName(className);
    if (!parser) throw new Error(`解析器错误 valueType${className}`);
    return parser;
  }

  /** The class name under which a value is stored. */
  getTypeName(value: unknown): string {
    if (typeof value === "number") return (value | 0) === value ? Plain.Int : Plain.Number;
    if (typeof value === "boolean") return Plain.Boolean;
    if (typeof value !== "object" || value === null) return typeof value;
    const plain = [Object.prototype, null].includes(Object.getPrototypeOf(value));
    return plain ? Type[Type.Object] : ClassUtils.getClassName(value);
  }
}
