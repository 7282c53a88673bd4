import { levels, STAGE_REACHED } from "./ladder";

/** Each stage but the first pays once a season. */
const firsts = levels.flatMap(({ stage }, i) => (i && levels[i - 1]!.stage !== stage ? i + 1 : []));

export default firsts.map((key, i) => ({ code: i + 1, key, rewards: STAGE_REACHED }));
