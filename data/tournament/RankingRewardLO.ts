import { places } from "../arena/places";
import { share } from "../hangup/stages";

/** Places of the grand tournament. */
export default places(141, 227, share(15005, 2.4, { times: 1 / 28, goods: [1, 12, 0.1] }));
