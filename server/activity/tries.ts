import { TRIES } from "@/rules/activity/tries";
import { ErrorCode, refuse } from "../errors";

const MOST = Math.max(...TRIES);

/** How often a request tries, up to ten times: `times` or `num` says so, or its `id` names the first or the second button. */
export function triesOf({ id, num = TRIES[Number(id) - 1], times = num }: Readonly<Record<string, unknown>>): number {
  return Number.isInteger(times) && Number(times) > 0 && Number(times) <= MOST ? Number(times) : refuse(ErrorCode.BadRequest);
}
