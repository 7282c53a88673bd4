/** A round's share of the section's reward. All paying rounds add up to the whole. */
export function shareOfRound(num: number, round: number, rounds: number, from = 1): number {
  const paying = Math.max(rounds - from + 1, 1);
  const share = Math.floor(num / paying);
  if (round <= rounds - paying) return 0;
  return round === rounds ? num - (paying - 1) * share : share;
}
