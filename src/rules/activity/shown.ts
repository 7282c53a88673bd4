import type { Rule } from "../activity";

/** A page that only shows something. */
export const shown: Rule<unknown, object> = () => [];
shown.fresh = {};
