import { alike, roundsOf, STAGES } from "./stages";

export default Array.from({ length: STAGES }, (_, i) => i + 1).flatMap((id) => (alike(id) === id ? roundsOf(id) : []));
