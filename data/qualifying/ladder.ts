import { share } from "../hangup/stages";

/** The ranked season's lock. */
const SEASON = 14000;
const COIN = [1, 3, 1] as const;
/** Days of a season with its pause. */
const CYCLE = 35;

/** From the lowest. */
export const STAGES = ["木爪", "铜爪", "银爪", "金爪", "玉爪", "钻爪", "星爪", "王者之爪"];

/** The stages that the levels belong to, with their stars: three a stage, and none to begin with. */
export const levels = [{ stage: 1, stars: 0 }, ...STAGES.flatMap((_, i) => [1, 2, 3].map((stars) => ({ stage: i + 1, stars })))];

export const WON = share(SEASON, 1.5, { times: 5, goods: [...COIN] });
export const LOST = [[...COIN]];
/** What an hour brings, times 1 to 3 by stage. */
export const HOUR = share(SEASON, 2, { times: 24, goods: [...COIN] });
export const STAGE_REACHED = share(SEASON, 0.7, { times: (STAGES.length - 1) / CYCLE });
export const FOUGHT = share(SEASON, 0.8, { times: 3 });
export const LIKE = share(SEASON, 0.5, { times: 5, goods: [...COIN] });
