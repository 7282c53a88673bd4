import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { among, ladder } from "./ladder";

interface Snowman {
  readonly 0: readonly Triple[];
  readonly 10: readonly (readonly [id: number, unused: unknown, rewards: readonly Triple[], level: number])[];
}

/** A snowman whose growth pays. */
export const snowman: Rule<Snowman, { maxLevel?: number; targeted?: number[] }> = ({ config, data }) => {
  const steps = config[10].map(([id, , rewards, level]) => [id, level, rewards] as const);
  return ladder(steps, data.maxLevel, among(data.targeted), (code) => ({ code }));
};
