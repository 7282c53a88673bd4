import { places } from "../arena/places";
import { share } from "../hangup/stages";

const KING = 2501;
const week = { times: 1 / 7 };

/** Places against the king of monsters: of players, then of their guilds. */
export default [...places(10, 9, share(KING, 0.5, week)), ...places(9, 10, share(KING, 0.5, week))];
