// The screens that open from the main screen, with all that only they need.
import "./game";

import.meta.glob("./module/**/*.ts", { eager: true });

/** Tells the file from an empty one. */
export const hasScreens = true;
