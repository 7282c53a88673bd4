import { share } from "../hangup/stages";

/** Levels of all games of the hall; players take some thirteen weeks for them. */
const [LEVELS, DAYS] = [50, 91];

/** What each wins once. */
export const LEVEL_REWARD = share(806, 0.5, { times: LEVELS / DAYS });
