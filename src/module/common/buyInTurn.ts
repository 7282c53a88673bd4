import { State } from "@/extension/basecore/state";
import type { Asked } from "@/extension/socket/Asked";

const last = new State((): Asked | void => undefined);

/** Buys at a rising price, unless the last purchase is still under way: only its answer tells what the next one costs. */
export function buyInTurn(buy: () => Asked | void): boolean {
  if (last.value && last.value.outcome === undefined) return false;
  last.value = buy();
  return true;
}
