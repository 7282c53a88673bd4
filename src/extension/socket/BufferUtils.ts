import { PbfReader, PbfWriter } from "pbf";
import { Dictionary, type Key } from "../basecore/Dictionary";
import { List } from "../basecore/List";
import { lasting } from "../basecore/state";
import { describe, type Descriptor, type MessageClass, PBType, PFType } from "./fields";

/** A message class with its descriptor. */
export interface ClassInfo {
  cls: MessageClass;
  descriptor: Descriptor | undefined;
}

/** Message bodies in the protocol-buffer wire format, driven by field descriptors. */
export const BufferUtils = {
  /** A new message of the class; throws on a malformed body. */
  decode(info: ClassInfo, bytes: Uint8Array): object {
    return readMessage(new PbfReader(bytes), planOf(info), bytes.length);
  },

  /** The body of a message; empty for none. */
  encode(info: ClassInfo, message: object | null | undefined): Uint8Array {
    const writer = new PbfWriter();
    if (message) writeMessage(message as Message, writer, planOf(info));
    return writer.finish();
  },
};

const classInfos = lasting(new WeakMap<MessageClass, ClassInfo>());

/** The class information of a message class, built once. */
export function classInfo(cls: MessageClass): ClassInfo {
  let info = classInfos.get(cls);
  if (!info) {
    info = { cls, descriptor: describe(cls) };
    classInfos.set(cls, info);
  }
  return info;
}

type Message = Record<string, unknown>;

const VARINT = 0;
const BYTES = 2;
const GROUP = 3;
/** Numbers of the fields in a map's entry. */
const KEY_TAG = 1;
const VALUE_TAG = 2;
const { Optional: OPTIONAL, Repeated: REPEATED } = PFType;
const { int32: INT32, uint32: UINT32, int64: INT64, uint64: UINT64, bool: BOOL, string: STRING } = PBType;

/** A descriptor prepared for the codec: steps by field number. */
interface Plan {
  cls: MessageClass;
  steps: (Step | undefined)[];
}

/** How a field's values are read and written. */
interface Step {
  name: string;
  label: PFType;
  type: PBType;
  wire: number;
  refCls: MessageClass | undefined;
  /** The nested message's plan, built on first use: a message may contain itself. */
  plan: Plan | undefined;
  /** A map's values; `type` is that of its keys. */
  value: Step | undefined;
}

const plans = lasting(new WeakMap<ClassInfo, Plan>());

function planOf(info: ClassInfo): Plan {
  const existing = plans.get(info);
  if (existing) return existing;
  const plan: Plan = { cls: info.cls, steps: [] };
  plans.set(info, plan);
  for (const [tag, { n: name, ft, bt, vbt, refCls }] of info.descriptor ?? []) {
    const value = vbt === undefined ? undefined : stepOf(name, OPTIONAL, vbt, refCls);
    plan.steps[tag] = stepOf(name, ft, bt, refCls, value);
  }
  return plan;
}

const stepOf = (name: string, label: PFType, type: PBType, refCls?: MessageClass, value?: Step): Step => {
  const wire = type < STRING ? VARINT : BYTES;
  return { name, label, type, wire, refCls, plan: undefined, value };
};

const nestedPlan = (step: Step): Plan => (step.plan ??= planOf(classInfo(step.refCls!)));

// Reading. A field's key is its tag (`>>> 3`) with its wire type (`& 7`).
// The position only grows, so a read past a record's end is detected at that end.

function readMessage(reader: PbfReader, plan: Plan, end: number): object {
  const message = new plan.cls() as Message;
  const { steps } = plan;
  while (reader.pos < end) {
    const key = reader.readVarint();
    const step = steps[key >>> 3];
    const wire = key & 7;
    if (step === undefined) skip(reader, key);
    else if (step.label === OPTIONAL) message[step.name] = readValue(reader, step, wire, end);
    else if (step.label === REPEATED) readElements(reader, step, wire, end, (message[step.name] ??= new List()) as List);
    else readEntry(reader, step, wire, end, (message[step.name] ??= new Dictionary()) as Dictionary);
  }
  expectEnd(reader, end);
  return message;
}

/** Skips an unknown field; a group ends at the tag with its own number. */
function skip(reader: PbfReader, key: number): void {
  if ((key & 7) !== GROUP) return reader.skip(key);
  for (let inner = reader.readVarint(); inner !== key + 1; inner = reader.readVarint()) skip(reader, inner);
}

/** Reads one element, or a packed run of numbers. */
function readElements(reader: PbfReader, step: Step, wire: number, end: number, list: List): void {
  if (wire === step.wire) {
    list.add(readValue(reader, step, wire, end));
    return;
  }
  const stop = bodyEnd(reader, wire, end);
  while (reader.pos < stop) list.add(readValue(reader, step, VARINT, stop));
  expectEnd(reader, stop);
}

/** Reads a map's entry: a record with a key and a value. */
function readEntry(reader: PbfReader, step: Step, wire: number, end: number, entries: Dictionary): void {
  const valueStep = step.value!;
  const stop = bodyEnd(reader, wire, end);
  let key = defaultValue(step);
  let value = defaultValue(valueStep);
  while (reader.pos < stop) {
    const fieldKey = reader.readVarint();
    const tag = fieldKey >>> 3;
    if (tag === KEY_TAG) key = readValue(reader, step, fieldKey & 7, stop);
    else if (tag === VALUE_TAG) value = readValue(reader, valueStep, fieldKey & 7, stop);
    else skip(reader, fieldKey);
  }
  expectEnd(reader, stop);
  entries.add(key as Key, value);
}

/** Returns the default for a missing key or value of a map's entry. */
function defaultValue(step: Step): unknown {
  if (step.type < BOOL) return 0;
  if (step.type === BOOL) return false;
  return step.type === STRING ? "" : new (nestedPlan(step).cls)();
}

function readValue(reader: PbfReader, step: Step, wire: number, end: number): unknown {
  if (wire !== step.wire) throw new Error(`wire type ${wire} in ${step.name}`);
  switch (step.type) {
    case INT32:
      return reader.readVarint(true) | 0;
    case UINT32:
      return reader.readVarint(true) >>> 0;
    case INT64:
      return reader.readVarint(true);
    case UINT64:
      return reader.readVarint();
    case BOOL:
      return reader.readVarint() !== 0;
    case STRING:
      return reader.readString();
    default:
      return readMessage(reader, nestedPlan(step), bodyEnd(reader, wire, end));
  }
}

/** Reads a record's length and returns the position of its end. */
function bodyEnd(reader: PbfReader, wire: number, end: number): number {
  if (wire !== BYTES) throw new Error(`wire type ${wire} in place of a record`);
  const stop = reader.readVarint() + reader.pos;
  if (stop > end) throw new Error("record cut short");
  return stop;
}

function expectEnd(reader: PbfReader, end: number): void {
  if (reader.pos !== end) throw new Error("value cut short");
}

// Writing.

function writeMessage(message: Message, writer: PbfWriter, plan: Plan): void {
  plan.steps.forEach((step, tag) => {
    const value = message[step!.name];
    if (value != null) writeField(writer, step!, tag, value);
  });
}

function writeField(writer: PbfWriter, step: Step, tag: number, value: unknown): void {
  if (step.label === OPTIONAL) writeValue(writer, step, tag, value);
  else if (step.label === REPEATED) writeElements(writer, step, tag, value as Iterable<unknown>);
  else writeEntries(writer, step, tag, value as Dictionary);
}

function writeElements(writer: PbfWriter, step: Step, tag: number, elements: Iterable<unknown>): void {
  if (step.wire === VARINT) writer.writePackedVarint(tag, [...(elements as Iterable<number>)]);
  else for (const element of elements) writeValue(writer, step, tag, element);
}

function writeEntries(writer: PbfWriter, step: Step, tag: number, entries: Dictionary): void {
  for (const [key, value] of entries) {
    const writeEntry = (): void => {
      writeValue(writer, step, KEY_TAG, key);
      if (value != null) writeValue(writer, step.value!, VALUE_TAG, value);
    };
    writer.writeMessage(tag, writeEntry, null);
  }
}

function writeValue(writer: PbfWriter, step: Step, tag: number, value: unknown): void {
  if (step.wire === VARINT) writer.writeVarintField(tag, Number(value));
  else if (step.type === STRING) writer.writeStringField(tag, String(value));
  else writer.writeMessage(tag, (item: Message) => writeMessage(item, writer, nestedPlan(step)), value as Message);
}
