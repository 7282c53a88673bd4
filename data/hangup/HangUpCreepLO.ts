import { roundsOf, STAGES } from "./stages";

export default Array.from({ length: STAGES }, (_, i) => roundsOf(i + 1)).flat();
