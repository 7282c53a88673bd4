import { help, melee, type Steps } from "./kit";

/** For skills that no other file names. */
export default [...melee("hit"), help("heal")] satisfies Steps;
