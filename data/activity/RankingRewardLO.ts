import { places } from "../arena/places";
import { share } from "../hangup/stages";
import { runs } from "./runs";

/** The letter that pays the places of activities. */
const LETTER = 404;

export default runs.flatMap(({ code, boards = [] }) => {
  const prizes = boards.length ? (share(100000 + code, 0.3, { times: 1 / 7 }) as [number, number, number][]) : [];
  return boards.flatMap((type) => places(type, LETTER, prizes));
});
