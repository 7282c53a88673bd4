import type { Triple } from "@/config/table";
import type { Rule } from "../activity";

/** From this level on the player chooses an attribute of a rune that replaces another; below, it keeps the one that it has. */
export const CHOSEN_FROM = 6;

/** For a price a rune becomes one of another kind. The settings begin with the kind of thing that is replaced. */
export const replacement: Rule<readonly [kind: readonly [number], cost: readonly Triple[]], object> = () => [];
replacement.fresh = {};
