import { levels } from "../hero/species";
import { MAX_LEVEL } from "./levels";

export default levels(MAX_LEVEL).map((level) => ({ level, exp: level < MAX_LEVEL ? 10 * Math.floor(5 * level ** 1.8) : 0 }));
