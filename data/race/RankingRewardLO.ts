import { places } from "../arena/places";
import { share } from "../hangup/stages";
import { RACE } from "./sections";

export default places(502, 515, share(RACE, 1, { times: 1 / 7 }));
