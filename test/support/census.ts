import { allStateValues } from "@/extension/basecore/state";

/** Counts the objects that the client references, by class, and the references to assets. */
export function census(): Record<string, number> {
  const seen = new Set<unknown>();
  const counts: Record<string, number> = { holds: 0 };
  const found = allStateValues();
  for (const one of found) {
    if (typeof one !== "object" || one === null || seen.has(one)) continue;
    seen.add(one);
    const name = one.constructor?.name ?? "Object";
    counts[name] = (counts[name] ?? 0) + 1;
    if (ArrayBuffer.isView(one)) continue;
    if ("holds" in one) counts.holds! += Number(one.holds);
    if (one instanceof Map) found.push(...one.keys(), ...one.values());
    else if (one instanceof Set) found.push(...one);
    else for (const key of Reflect.ownKeys(one)) found.push((one as Record<PropertyKey, unknown>)[key]);
  }
  return counts;
}
