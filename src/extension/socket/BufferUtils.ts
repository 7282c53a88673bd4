import { PbfReader, PbfWriter } from "pbf";
import { Dictionary, type Key } from "../basecore/Dictionary";
import { List } from "../basecore/List";
import { lasting } from "../basecore/state";
import { describe, type Descriptor, type FieldRecord, type MessageClass, PBType, PFType } from "./fields";

/** A message class with its descriptor. */
export interface ClassInfo {
  cls: MessageClass;
  descriptor: Descriptor | undefined;
}

const VARINT = 0;
const BYTES = 2;
const known = lasting(new WeakMap<MessageClass, ClassInfo>());

/** The class information of a message class, built once. */
export function classInfo(cls: MessageClass): ClassInfo {
  let info = known.get(cls);
  if (!info) known.set(cls, (info = { cls, descriptor: describe(cls) }));
  return info;
}

type Message = Record<string, unknown>;

/** Message bodies in the protocol-buffer wire format, driven by field descriptors. */
export const BufferUtils = {
  /** A new message of the class; throws on a malformed body. */
  decode(info: ClassInfo, bytes: Uint8Array): object {
    return readMessage(new PbfReader(bytes), info, bytes.length);
  },

  /** The body of a message; empty for none. */
  encode(info: ClassInfo, message: object | null | undefined): Uint8Array {
    const writer = new PbfWriter();
    if (message) writeMessage(writer, info, message as Message);
    return writer.finish();
  },
};

function readMessage(reader: PbfReader, { cls, descriptor }: ClassInfo, end: number): object {
  const message = new cls() as Message;
  while (reader.pos < end) {
    const key = reader.readVarint();
    const field = descriptor?.getValue(key >>> 3);
    if (field) readField(reader, field, message, key & 7);
    else reader.skip(key);
  }
  if (reader.pos > end) throw new Error("message cut short");
  return message;
}

function readField(reader: PbfReader, field: FieldRecord, message: Message, wire: number): void {
  const { n, ft, bt, refCls } = field;
  if (ft === PFType.Optional) {
    message[n] = readValue(reader, bt, refCls, wire);
  } else if (ft === PFType.Repeated) {
    const items = (message[n] ??= new List()) as List;
    if (bt < PBType.string && wire === BYTES) {
      const end = bodyEnd(reader);
      while (reader.pos < end) items.add(readValue(reader, bt, refCls, VARINT));
      if (reader.pos > end) throw new Error(`${n} cut short`);
    } else items.add(readValue(reader, bt, refCls, wire));
  } else {
    const entries = (message[n] ??= new Dictionary()) as Dictionary;
    const end = bodyEnd(reader);
    let key: unknown = bt === PBType.string ? "" : 0;
    let value: unknown;
    while (reader.pos < end) {
      const part = reader.readVarint();
      if (part >>> 3 === 1) key = readValue(reader, bt, undefined, part & 7);
      else if (part >>> 3 === 2) value = readValue(reader, field.vbt!, refCls, part & 7);
      else reader.skip(part);
    }
    entries.add(key as Key, value);
  }
}

function readValue(reader: PbfReader, type: PBType, refCls: MessageClass | undefined, wire: number): unknown {
  if (wire !== (type < PBType.string ? VARINT : BYTES)) throw new Error(`wire type ${wire} where a ${PBType[type]} stands`);
  switch (type) {
    case PBType.string:
      bodyEnd(reader, true);
      return reader.readString();
    case PBType.object:
      return readMessage(reader, classInfo(refCls!), bodyEnd(reader));
    case PBType.bool:
      return reader.readBoolean();
    case PBType.int32:
      return reader.readVarint(true) | 0;
    case PBType.int64:
      return reader.readVarint(true);
    default:
      return reader.readVarint();
  }
}

/** Where the length-delimited record that starts here ends. */
function bodyEnd(reader: PbfReader, peek = false): number {
  const start = reader.pos;
  const end = reader.readVarint() + reader.pos;
  if (end > reader.length) throw new Error("record runs past the end");
  if (peek) reader.pos = start;
  return end;
}

function writeMessage(writer: PbfWriter, { descriptor }: ClassInfo, message: Message): void {
  descriptor?.foreach((tag, field) => {
    const value = message[field.n];
    if (value == null) return;
    const { ft, bt, refCls } = field;
    if (ft === PFType.Optional) writeValue(writer, tag, bt, refCls, value);
    else if (ft === PFType.Map) {
      (value as Dictionary).foreach((key, item) =>
        writer.writeMessage(tag, (_, w) => {
          writeValue(w, 1, bt, undefined, key);
          if (item != null) writeValue(w, 2, field.vbt!, refCls, item);
        }, null),
      );
    } else if (bt < PBType.string) {
      writer.writeMessage(tag, (_, w) => {
        for (const item of value as Iterable<number>) w.writeVarint(Number(item));
      }, null);
    } else for (const item of value as Iterable<unknown>) writeValue(writer, tag, bt, refCls, item);
  });
}

function writeValue(writer: PbfWriter, tag: number, type: PBType, refCls: MessageClass | undefined, value: unknown): void {
  if (type === PBType.object) writer.writeMessage(tag, (item, w) => writeMessage(w, classInfo(refCls!), item as Message), value);
  else if (type === PBType.string) writer.writeStringField(tag, String(value));
  else writer.writeVarintField(tag, Number(value));
}
