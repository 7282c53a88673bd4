import type { Attribute } from "@/config/table";

/** Sums by type, without those that are nothing. */
export function summed(attrs: Iterable<Attribute>): Attribute[] {
  const sums = new Map<number, number>();
  for (const [type, value] of attrs) sums.set(type, (sums.get(type) ?? 0) + value);
  return [...sums].filter(([, value]) => value > 0);
}
