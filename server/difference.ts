/** Changes to a part of saved data: fields set, fields removed (`cut`), and fields that changed inside (`in`). */
export interface Difference {
  set?: Fields;
  cut?: string[];
  in?: Record<string, Difference>;
  /** Only of lists. */
  length?: number;
}

export type Fields = Record<string, unknown>;
export const isWhole = (value: unknown): value is Fields => typeof value === "object" && value !== null;

/** The difference as JSON gives it; nothing if they are equal. */
export function difference(before: Fields, after: Fields): Difference | undefined {
  const found: Difference = {};
  for (const key of Object.keys(after)) {
    const [old, now] = [Object.hasOwn(before, key) ? before[key] : undefined, after[key]];
    if (old === now) continue;
    if (isWhole(old) && isWhole(now) && Array.isArray(old) === Array.isArray(now)) {
      const inner = difference(old, now);
      if (inner) put((found.in ??= {}), key, inner);
    } else put((found.set ??= {}), key, now);
  }
  const cut = Object.keys(before).filter((key) => !Object.hasOwn(after, key));
  if (cut.length && !Array.isArray(after)) found.cut = cut;
  if (!cut.length && !found.set && !found.in) return undefined;
  return Array.isArray(after) ? { ...found, length: after.length } : found;
}

/**
 * Applies a difference to a part. The part may already have it, and later ones, as long as all later differences follow. A field that is
 * missing was removed later.
 */
export function apply(part: Fields, { set = {}, cut = [], in: inner = {}, length }: Difference): void {
  for (const key of cut) delete part[key];
  for (const [key, value] of Object.entries(set)) put(part, key, value);
  for (const [key, change] of Object.entries(inner)) {
    const field = Object.hasOwn(part, key) ? part[key] : undefined;
    if (isWhole(field)) apply(field, change);
  }
  if (Array.isArray(part)) part.length = length ?? part.length;
}

/** Keys may be names that players have chosen, such as `__proto__`. */
function put(part: Fields, key: string, value: unknown): void {
  if (key === "__proto__") Object.defineProperty(part, key, { value, writable: true, enumerable: true, configurable: true });
  else part[key] = value;
}
