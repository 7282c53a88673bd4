import type { Triple } from "@/config/table";
import type { ListRule } from "../activity";

/** From this level on, the player chooses an attribute of the new rune. Lower ones inherit the old rune's. */
export const CHOSEN_FROM = 6;

/** `type` is that of the thing which is replaced. */
const readReplacement = ([kind, cost]: readonly [kind: readonly [type: number], cost: readonly Triple[]]) => ({ type: kind[0], cost });

/** Turns a rune into one of another kind, at a price. */
export const replacement: ListRule<typeof readReplacement, object> = () => [];
replacement.readConfig = readReplacement;
replacement.initialData = {};
