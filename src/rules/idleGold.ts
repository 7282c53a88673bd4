/** What a round's reward is of the section's: all rounds together give all of it. */
export function shareOfRound(num: number, round: number, rounds: number): number {
  const share = Math.floor(num / rounds);
  return round === rounds ? num - (rounds - 1) * share : share;
}
