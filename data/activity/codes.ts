import type { Triple } from "@/config/table";

/** What players can type in for a gift, once each. */
export const codes: readonly { code: string; rewards: readonly Triple[]; vip?: number }[] = [
  { code: "WOOF666", rewards: [[1, 1, 100], [3, 30000102, 2]] },
  { code: "BONE888", rewards: [[3, 30000201, 10], [3, 30000303, 1]] },
  { code: "GOODDOG", rewards: [[3, 30000102, 10]], vip: 3 },
];
