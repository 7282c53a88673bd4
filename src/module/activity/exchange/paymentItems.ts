import type { Triple } from "@/config/table";
import type { Row } from "@/rules/activity";

/** Returns each currency or item that pays for a row, once. */
export function paymentItems({ rows }: { rows: readonly Row[] }): Iterable<Triple> {
  const costsByItem = new Map<string, Triple>();
  for (const { costs = [] } of rows) {
    for (const cost of costs) {
      const [type, code] = cost;
      costsByItem.set(`${type},${code}`, cost);
    }
  }
  return costsByItem.values();
}
