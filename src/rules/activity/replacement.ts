import type { Triple } from "@/config/table";
import type { ListRule } from "../activity";

/** From this level on, the player chooses an attribute of the new rune. Lower ones inherit the old rune's. */
export const ATTR_CHOICE_LEVEL = 6;

type SentReplacement = readonly [kind: readonly [type: number] | null, cost: readonly Triple[]];

/** `type` is the kind of thing that is replaced: runes if it's missing. */
const readReplacement = ([kind, cost]: SentReplacement) => ({ type: kind?.[0], cost });

/** Turns a rune into one of another kind, at a price. */
export const replacement: ListRule<typeof readReplacement, object> = () => [];
replacement.readConfig = readReplacement;
replacement.initialData = {};
