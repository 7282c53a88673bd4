import type { Triple } from "@/config/table";
import type { Row } from "@/rules/activity";

/** Returns each item that pays for a row, once. */
export const purse = ({ rows }: { rows: readonly Row[] }): Iterable<Triple> =>
  new Map(rows.flatMap(({ costs = [] }) => costs).map((cost) => [cost.slice(0, 2).join(), cost])).values();
