import type { Triple } from "@/config/table";
import type { Rule } from "../activity";

/** From this level on, the player chooses an attribute of the new rune. Lower ones inherit the old rune's. */
export const CHOSEN_FROM = 6;

/** Turns a rune into one of another kind, at a price. `kind` is the type of thing that is replaced. */
export const replacement: Rule<readonly [kind: readonly [number], cost: readonly Triple[]], object> = () => [];
replacement.initialData = {};
