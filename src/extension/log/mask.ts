const SECRET = /session_?key|token|passwd|password|phone|^sign$|signStr$/i;

/** A copy of a logged value in which secrets read "***"; values without any are returned as they are. */
export const masked = (value: unknown): unknown => mask(value, new Map());

/** `copies` maps visited objects to their copies, so that circular references end. */
function mask(value: unknown, copies: Map<object, unknown>): unknown {
  if (typeof value !== "object" || value === null || value instanceof Error || ArrayBuffer.isView(value)) return value;
  if (copies.has(value)) return copies.get(value);
  copies.set(value, value);
  let copy: Record<string, unknown> | undefined;
  for (const [key, field] of Object.entries(value)) {
    const maskedField = SECRET.test(key) && field ? "***" : mask(field, copies);
    if (maskedField === field) continue;
    copy ??= (Array.isArray(value) ? [...value] : { ...value }) as Record<string, unknown>;
    copy[key] = maskedField;
  }
  if (copy) copies.set(value, copy);
  return copy ?? value;
}
