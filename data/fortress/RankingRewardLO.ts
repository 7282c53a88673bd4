import { places } from "../arena/places";
import { share } from "../hangup/stages";

const FORTRESS = 4023;
/** What members give to their guild. */
const CONTRIBUTION = [1, 4, 0.2] as const;
const least = share(FORTRESS, 2, { goods: CONTRIBUTION });
const own = share(FORTRESS, 2, { goods: CONTRIBUTION });

export default [
  ...places(135, 508, least), ...places(137, 508, least), ...places(150, 232, least),
  ...places(134, 510, own), ...places(136, 510, own), ...places(149, 233, own),
];
