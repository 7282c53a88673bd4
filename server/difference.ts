/** Changes to a part of saved data: fields set, fields removed (`cut`), and fields that changed inside (`in`). */
export interface Difference {
  set?: Fields;
  cut?: string[];
  in?: Record<string, Difference>;
  /** Only of lists. */
  length?: number;
}

export type Fields = Record<string, unknown>;
export const isObject = (value: unknown): value is Fields => typeof value === "object" && value !== null;

/** The difference between two parts that were read from JSON; nothing if they are equal. */
export function difference(before: Fields, after: Fields): Difference | undefined {
  const changes: Difference = {};
  for (const key of Object.keys(after)) {
    const oldValue = Object.hasOwn(before, key) ? before[key] : undefined;
    const newValue = after[key];
    if (oldValue === newValue) continue;
    if (isObject(oldValue) && isObject(newValue) && Array.isArray(oldValue) === Array.isArray(newValue)) {
      const inner = difference(oldValue, newValue);
      if (!inner) continue;
      changes.in ??= {};
      put(changes.in, key, inner);
    } else {
      changes.set ??= {};
      put(changes.set, key, newValue);
    }
  }
  const cut = Object.keys(before).filter((key) => !Object.hasOwn(after, key));
  if (cut.length && !Array.isArray(after)) changes.cut = cut;
  if (!cut.length && !changes.set && !changes.in) return undefined;
  return Array.isArray(after) ? { ...changes, length: after.length } : changes;
}

/**
 * Applies a difference to a part. The part may already include it and later ones, as long as those are applied again, too. A field that is
 * missing was removed by a later one.
 */
export function apply(part: Fields, { set = {}, cut = [], in: inner = {}, length }: Difference): void {
  for (const key of cut) delete part[key];
  for (const [key, value] of Object.entries(set)) put(part, key, value);
  for (const [key, change] of Object.entries(inner)) {
    const field = Object.hasOwn(part, key) ? part[key] : undefined;
    if (isObject(field)) apply(field, change);
  }
  if (Array.isArray(part)) part.length = length ?? part.length;
}

/** Keys may be names that players have chosen, such as `__proto__`. */
function put(part: Fields, key: string, value: unknown): void {
  if (key === "__proto__") Object.defineProperty(part, key, { value, writable: true, enumerable: true, configurable: true });
  else part[key] = value;
}
