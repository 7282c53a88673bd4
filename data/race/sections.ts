import { isBoss, roundsOf, share } from "../hangup/stages";

/** The race's figures, from which its rows follow. */
export const RACE = 15020;
export const SECTIONS = 100;
/** What cheers the team on: sections pay it, inspiring costs it. */
export const CHEER = [3, 34401001] as const;

/** Bosses aside, of which those of the last four leave coins. */
const ROUNDS = 10;
const COINS = 20;
const bosses = Array.from({ length: SECTIONS }, (_, i) => i + 1).filter(isBoss);
/** A boss pays it once a race. */
const reward = share(RACE, 2.6, { times: bosses.length / 7 });

/** As hard as a stage, each of which makes two sections. */
const levelOf = (section: number): number => 10 + Math.ceil(section / 2);

export const creepsOf = (section: number) => roundsOf(section, levelOf(section), ROUNDS);

export const sections = Array.from({ length: SECTIONS }, (_, i) => i + 1).map((id) => ({
  id,
  chapterID: Math.ceil(id / 5),
  sectionType: 1,
  round: creepsOf(id).map((round) => round.id),
  passRewards: [[...CHEER, COINS + Math.floor(id / 10) * 2]],
  rewards: isBoss(id) ? reward : [],
}));
