import type { Rule } from "../activity";

/** For pages without anything to claim. */
export const shown: Rule<unknown, object> = () => [];
shown.initialData = {};
