/** A round's share of the section's reward. All paying rounds add up to the whole. */
export function shareOfRound(num: number, round: number, rounds: number, firstPaying = 1): number {
  const payingRounds = Math.max(rounds - firstPaying + 1, 1);
  if (round <= rounds - payingRounds) return 0;
  const share = Math.floor(num / payingRounds);
  // The last round also pays the remainder.
  return round === rounds ? num - (payingRounds - 1) * share : share;
}
