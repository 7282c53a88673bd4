import { State } from "@/extension/basecore/state";

const turns = new State(() => 0);

/**
 * Numbers full updates of the holdings and the rewards read between them in the order they came: a reward counts only
 * after the last full update, which already holds the ones before it. Clocks would tie, or jump.
 */
export const nextTurn = (): number => ++turns.value;
