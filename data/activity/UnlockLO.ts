import { featureOf } from "./running";
import { runs } from "./runs";

/** The kind of lock that asks for a stage. */
const STAGE = 5;
const opens = (id: number, name: string, stage: number) => ({ id, name, lockType: STAGE, condition: [stage] });

export default [
  opens(11000, "活动", 11),
  opens(11001, "精彩福利", 11),
  opens(11002, "限时活动", 24),
  opens(11004, "常驻活动", 24),
  opens(11005, "特别活动", 24),
  ...runs.flatMap(({ code, title, after }) => (after ? opens(featureOf(code), title, after) : [])),
];
