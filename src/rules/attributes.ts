import type { Attribute } from "@/config/table";

/** Sums attributes by type, and drops those that aren't positive. */
export function sumAttributes(attrs: Iterable<Attribute>): Attribute[] {
  const sums = new Map<number, number>();
  for (const [type, value] of attrs) sums.set(type, (sums.get(type) ?? 0) + value);
  return [...sums].filter(([, value]) => value > 0);
}
