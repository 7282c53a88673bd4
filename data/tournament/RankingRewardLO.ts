import { CHAMPION, places } from "../arena/places";
import { share } from "../hangup/stages";

const PLAYERS = 64;

/** Places of the grand tournament. */
export default places(141, 227, share(15005, 2.4, { times: 1 / 28, goods: [1, 12, 0.1] }), [], CHAMPION).map((row) => ({
  ...row, rankLower: Math.min(row.rankLower, PLAYERS),
}));
