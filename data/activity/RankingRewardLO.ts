import { places } from "../arena/places";
import { share } from "../hangup/stages";
import { featureOf } from "./running";
import { runs } from "./runs";

/** The letter that pays the places of activities. */
const LETTER = 186;

/** Leaderboards that several share pay each of them alike. */
const prizes = new Map(runs.flatMap(({ code, boards = [] }) => {
  const least = boards.length ? (share(featureOf(code), 0.3, { times: 1 / 7 }) as [number, number, number][]) : [];
  return boards.map((type) => [type, least] as const);
}));

export default [...prizes].flatMap(([type, least]) => places(type, LETTER, least));
