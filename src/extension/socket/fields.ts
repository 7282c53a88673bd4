import { ClassUtils } from "../basecore/ClassUtils";
import { Dictionary, type Key } from "../basecore/Dictionary";
import type { List } from "../basecore/List";
import { lasting } from "../basecore/state";

/** A field's label, wire kind and value type, as the descriptors name them. */
export enum PFType {
  Null,
  Optional,
  Repeated,
  Map,
}
export enum PWType {
  Base,
  Auto,
}
export enum PBType {
  int32,
  uint32,
  int64,
  uint64,
  bool,
  string,
  object,
}

/** One field of a message: name, label, wire kind and type; for a map `bt` is the key's type and `v…` the value's. */
export interface FieldRecord {
  n: string;
  ft: PFType;
  wt: PWType;
  bt: PBType;
  refCls?: MessageClass;
  vft?: PFType;
  vwt?: PWType;
  vbt?: PBType;
}

/** Fields by number. */
export type Descriptor = Dictionary<number, FieldRecord>;

/** A field's declaration. `T` is the type of its value in a message. */
export interface Field<T> {
  readonly ft: PFType;
  readonly bt: PBType;
  readonly vbt?: PBType;
  readonly ref?: () => MessageClass;
  readonly tag?: number;
  readonly value?: T;
}

type Fields = Record<string, Field<unknown>>;
type Values<F> = { -readonly [K in keyof F]?: F[K] extends Field<infer T> ? T : never };

/** What a message can be filled from: plain objects for nested messages, anything iterable for lists. */
export type Fill<T> = T extends List<infer I> ? Iterable<Fill<I>> : T extends Dictionary | Scalar ? T : { [K in keyof T]?: Fill<T[K]> };
type Scalar = string | number | boolean | undefined;

/** A message class. `fields` declares its fields in tag order. */
export type MessageClass<T extends object = object, F = Fields> = (new () => T) & {
  readonly fields: F;
  readonly isQuestion?: boolean;
  readonly isLogin?: boolean;
};

const scalar = <T>(bt: PBType): Field<T> => ({ ft: PFType.Optional, bt });

export const int32 = scalar<number>(PBType.int32);
export const uint32 = scalar<number>(PBType.uint32);
export const int64 = scalar<number>(PBType.int64);
export const uint64 = scalar<number>(PBType.uint64);
export const bool = scalar<boolean>(PBType.bool);
export const string = scalar<string>(PBType.string);

/** A nested message. A class that is declared later, or the declared class itself, is given by its name. */
export const obj = <T extends object>(of: (() => new () => T) | string): Field<T> => ({
  ft: PFType.Optional,
  bt: PBType.object,
  ref: typeof of === "string" ? () => registered(of) : (of as unknown as () => MessageClass),
});

function registered(name: string): MessageClass {
  const cls = ClassUtils.getClass(name);
  if (!cls) throw new Error(`no class is registered as ${name}`);
  return cls as unknown as MessageClass;
}

export const list = <T>(of: Field<T>): Field<List<T>> => ({ ft: PFType.Repeated, bt: of.bt, ref: of.ref });

export const map = <K extends Key, V>(key: Field<K>, value: Field<V>): Field<Dictionary<K, V>> => ({
  ft: PFType.Map,
  bt: key.bt,
  vbt: value.bt,
  ref: value.ref,
});

/** Sets the tag of a field that doesn't follow the one before it. */
export const at = <T>(tag: number, field: Field<T>): Field<T> => ({ ...field, tag });

const declared = lasting({ count: 0 });

/**
 * Base class of a message with these fields, numbered from 1 in the order written:
 * `class SClientReward extends message({ heros: list(obj(() => Hero)) }) {}`
 */
export function message<const F extends Fields>(fields: F): MessageClass<Values<F>, F> {
  return class {
    static readonly fields = fields;
    /** Order of declaration, which a namespace's exports don't keep. */
    static readonly place = ++declared.count;
  } as unknown as MessageClass<Values<F>, F>;
}

/**
 * Base class of a request that only asks: it pays nothing and marks nothing as seen. A late answer counts, and if the connection is lost
 * before it comes, the request is repeated.
 */
export const question = <const F extends Fields>(fields: F): MessageClass<Values<F>, F> =>
  Object.assign(message(fields), { isQuestion: true });

/** Base class of a request that logs in. All others are only sent once the game server has accepted the login. */
export const loginRequest = <const F extends Fields>(fields: F): MessageClass<Values<F>, F> =>
  Object.assign(message(fields), { isLogin: true });

/** The descriptor of a message class; none for a message without fields. */
export function describe(cls: MessageClass): Descriptor | undefined {
  const entries = Object.entries(cls.fields);
  if (!entries.length) return undefined;
  const descriptor: Descriptor = new Dictionary();
  let tag = 0;
  for (const [name, { ft, bt, vbt, ref, tag: ownTag }] of entries) {
    tag = ownTag ?? tag + 1;
    const record: FieldRecord = { n: name, ft, wt: ft === PFType.Optional ? wireKindOf(bt) : PWType.Auto, bt };
    if (ref) record.refCls = ref();
    if (vbt !== undefined) Object.assign(record, { vft: PFType.Null, vwt: wireKindOf(vbt), vbt });
    descriptor.add(tag, record);
  }
  return descriptor;
}

const wireKindOf = (type: PBType): PWType => (type < PBType.string ? PWType.Base : PWType.Auto);

/** The module that declares a family's messages. */
export type Catalogue = object;

/** A message with its command number, which is its place among the declarations of its family. */
export interface Command {
  /** "GetHeroInfoR" for the class GetHeroInfoR_Hero_S2C. */
  name: string;
  number: number;
  cls: MessageClass;
  isRequest: boolean;
}

const commandsByCatalogue = lasting(new WeakMap<Catalogue, Command[]>());

export function commandsOf(catalogue: Catalogue): readonly Command[] {
  let commands = commandsByCatalogue.get(catalogue);
  if (commands) return commands;
  const messages = Object.entries(catalogue as Record<string, MessageClass & { place?: number }>)
    .map(([className, cls]) => ({ className, cls }))
    .filter(({ cls }) => cls.place)
    .sort((a, b) => a.cls.place! - b.cls.place!);
  commands = messages.map(({ className, cls }, index) => ({
    name: className.slice(0, className.indexOf("_")),
    number: index + 1,
    cls,
    isRequest: className.endsWith("_C2S"),
  }));
  commandsByCatalogue.set(catalogue, commands);
  return commands;
}
