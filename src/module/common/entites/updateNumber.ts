import { State } from "@/extension/basecore/state";

const lastUpdateNumber = new State(() => 0);

/**
 * Numbers full updates of the holdings, and rewards, in order of arrival. A reward only counts if it came after the last full update, which
 * includes all earlier ones. Clocks would tie, or jump.
 */
export const nextUpdateNumber = (): number => ++lastUpdateNumber.value;
