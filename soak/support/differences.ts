import { inspect, isDeepStrictEqual } from "node:util";

/** Lists where two records differ. */
export function differences(one: unknown, other: unknown, path = ""): string[] {
  if (isDeepStrictEqual(one, other)) return [];
  if (typeof one !== "object" || typeof other !== "object" || !one || !other) return [`${path} ${inspect(one)} and ${inspect(other)}`];
  const keys = new Set([...Object.keys(one), ...Object.keys(other)]);
  return [...keys].flatMap((key) => differences(one[key as never], other[key as never], `${path}/${key}`));
}
