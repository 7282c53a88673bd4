import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { classInfo } from "@/extension/socket/BufferUtils";
import { type FieldRecord, type MessageClass, PBType, PFType } from "@/extension/socket/fields";
import type { Random } from "./Random";

const NUMBERS = [0, 1, 2, 3, 5, 10, 100, -1, -2, 1e6, 2 ** 31, 2 ** 32 - 1, Number.MAX_SAFE_INTEGER];
const TEXTS = ["", "0", "1", "-1", "null", "[]", "{}", "[[3,30000001,1]]", "constructor", "__proto__", "汪汪🐶", "x".repeat(600)];
/** Number of values kept for each name, and their greatest length. */
const [KEPT, LONGEST] = [50, 100];
/** Length of a list that repeats one value, and the greatest length of such a value. */
const [OFTEN, UUID] = [500, 50];

/** Argument names of the activities' operations. */
const sources = Object.values(import.meta.glob<string>("../../server/activities/*.ts", { eager: true, query: "?raw", import: "default" }));
const ARGS = sources.flatMap((source) =>
  Array.from(source.matchAll(/operate\(.*, \{ ([\w, ]+)|args\.(\w+)/g), ([, names, name]) => names?.split(", ") ?? name!).flat(),
);

/** Creates random messages from strange values, and from those that a family's replies held under the same names. */
export class Values {
  private readonly seen = new Map<string, (string | number)[]>();

  constructor(private readonly random: Random) {}

  /** Remembers the values of a reply, also those inside JSON texts. */
  note(family: string, part: unknown, name = ""): void {
    const record = typeof part === "string" && /^[[{]/.test(part) && recordIn(part);
    if (record) {
      this.note(family, record, name);
    } else if (typeof part === "string" || typeof part === "number") {
      if (String(part).length <= LONGEST) for (const key of [`${family}.${singular(name)}`, singular(name)]) this.add(key, part);
    } else if (part instanceof Dictionary) {
      for (const entry of part) for (const one of entry) this.note(family, one, name);
    } else if (Array.isArray(part) || part instanceof List) {
      for (const one of part) this.note(family, one, name);
    } else if (part instanceof Object) {
      for (const [field, value] of Object.entries(part)) this.note(family, value, field);
    }
  }

  message(family: string, cls: MessageClass): object {
    const fields: Record<string, unknown> = {};
    for (const [, field] of classInfo(cls).descriptor ?? []) if (this.random.int(12)) fields[field.n] = this.field(family, field);
    return fields;
  }

  private add(key: string, value: string | number): void {
    const known = this.seen.get(key) ?? [];
    this.seen.set(key, known);
    if (known.includes(value)) return;
    if (known.length < KEPT) known.push(value);
    else known[this.random.int(KEPT)] = value;
  }

  private field(family: string, { n, ft, bt, vbt, refCls }: FieldRecord): unknown {
    const one = (type: PBType): unknown => (type === PBType.object ? this.message(family, refCls!) : this.value(family, n, type));
    if (ft === PFType.Optional) return one(bt);
    const length = this.random.pick([0, 1, 2, 5]);
    const key = (i: number): string | number => (bt === PBType.string ? (one(bt) as string) : i + 1);
    if (ft === PFType.Map) return Dictionary.of(Array.from({ length }, (_, i) => [key(i), one(vbt!)]));
    const first = one(bt);
    const isOften = !this.random.int(4) && JSON.stringify(first).length < UUID;
    return List.of(isOften ? Array.from({ length: OFTEN }, () => first) : Array.from({ length }, () => one(bt)));
  }

  private value(family: string, name: string, type: PBType): unknown {
    const { random } = this;
    if (type === PBType.bool) return !random.int(2);
    if (name === "jsonArgs") return JSON.stringify(this.args(family));
    const isText = type === PBType.string;
    const isAlike = (value: string | number): boolean => (typeof value === "string") === isText;
    const [own, others] = [`${family}.${singular(name)}`, singular(name)].map((key) => this.seen.get(key)?.filter(isAlike) ?? []);
    const known = own!.length && random.int(4) ? own! : others!;
    return known.length && random.int(8) ? random.pick(known) : random.pick<string | number>(isText ? TEXTS : NUMBERS);
  }

  private args(family: string): object {
    const { random } = this;
    const strange = (): unknown => random.pick<unknown>([-1, 0.5, 1e9, null, "1", "constructor", [1], [6], {}, true]);
    const some = (name: string): unknown =>
      random.pick([() => random.int(10), () => random.int(10), () => this.value(family, name, PBType.int32), strange])();
    const names = ["id", "num", ...Array.from({ length: random.int(4) }, () => random.pick(ARGS))];
    return Object.fromEntries(names.map((name) => [name, some(name)]));
  }
}

function recordIn(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

const singular = (name: string): string => name.toLowerCase().replace(/(list|s)$/, "");
