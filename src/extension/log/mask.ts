const SECRET = /session_?key|token|passwd|password|phone|^sign$|signStr$/i;

/** A copy of a logged value in which secrets read "***"; values without any are returned as they are. */
export const masked = (value: unknown): unknown => mask(value, new Map());

/** `seen` maps visited objects to their copies, so that circular references end. */
function mask(value: unknown, seen: Map<object, unknown>): unknown {
  if (typeof value !== "object" || value === null || value instanceof Error || ArrayBuffer.isView(value)) return value;
  if (seen.has(value)) return seen.get(value);
  seen.set(value, value);
  let copy: Record<string, unknown> | undefined;
  for (const [key, old] of Object.entries(value)) {
    const now = SECRET.test(key) && old ? "***" : mask(old, seen);
    if (now !== old) (copy ??= Array.isArray(value) ? ([...value] as never) : { ...value })![key] = now;
  }
  if (copy) seen.set(value, copy);
  return copy ?? value;
}
