import { LEVELS, timesOf } from "./vehicles";

export default Array.from({ length: LEVELS + 1 }, (_, level) => ({ level, times: timesOf(level), cosNumber: 10 }));
