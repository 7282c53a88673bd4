import { share } from "../hangup/stages";
import { CHAMPION, places } from "./places";

type Triple = [type: number, code: number, num: number];

const COIN: Triple = [1, 3, 1];
/** The experience of the arena's pass, of which a good day brings a hundred. */
const PASS = [2, 11] as const;
const [DAY, WEEK, SEASON] = [1, 1 / 7, 1 / 35];
const [ARENA, CROSS, RANKED] = [1903, 13000, 14000];
const cross = share(CROSS, 1.5, { times: WEEK, goods: COIN });

export default [
  ...places(109, 173, share(ARENA, 1.5, { times: DAY, goods: COIN }), [[...PASS, 30]]),
  ...places(110, 174, share(ARENA, 1, { times: WEEK }), [[...PASS, 70]]),
  ...places(125, 195, cross),
  // The king area pays twice as much.
  ...places(126, 195, cross.map(([type, code, num]): Triple => [type, code, 2 * num])),
  ...places(127, 200, share(RANKED, 0.3, { times: SEASON }), [], CHAMPION),
];
