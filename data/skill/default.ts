import { help, melee, perhaps, type Steps } from "./kit";

/** For skills that no other file names. */
export default [perhaps(...melee("hit")), help("heal")] satisfies Steps;
