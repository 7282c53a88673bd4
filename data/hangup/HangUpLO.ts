import { alike, idleEarnings, passRewards, roundsOf, STAGES } from "./stages";

export default Array.from({ length: STAGES }, (_, i) => i + 1).map((id) => ({
  id,
  chapterID: Math.ceil(id / 5),
  sectionType: 1,
  round: roundsOf(alike(id)).map((round) => round.id),
  passRewards: passRewards(id),
  hangUpReward: idleEarnings(id),
  // The cup's: every second boss.
  achieveRewards: id % 10 ? [] : [[1, 1, 30], ...(id > 50 ? [] : [[3, 30000102, 2]])],
}));
