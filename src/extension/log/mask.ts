const SECRET = /^(session_?key|.*token|.*passwd|.*password|sign|phone.*|.*phone|suidSignStr)$/i;
const DEPTH = 6;

/** A copy of a logged value in which secrets read "***"; values without any are returned as they are. */
export function masked(value: unknown): unknown {
  return mask(value, DEPTH);
}

function mask(value: unknown, depth: number): unknown {
  if (!depth || typeof value !== "object" || value === null || value instanceof Error || ArrayBuffer.isView(value)) return value;
  let copy: Record<string, unknown> | undefined;
  for (const [key, old] of Object.entries(value)) {
    const now = SECRET.test(key) && old ? "***" : mask(old, depth - 1);
    if (now !== old) (copy ??= Array.isArray(value) ? ([...value] as never) : { ...value })![key] = now;
  }
  return copy ?? value;
}
