import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { places } from "../arena/places";
import { share } from "../hangup/stages";

/** The letter that pays the places of activities. */
const LETTER = 404;
const WEEK = 1 / 7;
const prizes = (code: number, percent: number) => share(100000 + code, percent, { times: WEEK }) as [number, number, number][];

const recruits = prizes(Act.LimitTimeRanking, 0.3);

const race = prizes(Act.ResourceRanking, 0.3);

export default [
  ...places(129, LETTER, recruits),
  ...places(130, LETTER, recruits),
  ...places(124, LETTER, race),
  ...places(123, LETTER, race),
  ...places(510, LETTER, prizes(4343, 0.3)),
  ...places(504, LETTER, prizes(Act.IWD_DogSendFlowers, 0.3)),
];
