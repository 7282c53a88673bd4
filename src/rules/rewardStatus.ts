/** Status of a reward row, in sort order: claimable rows first, completed ones last. */
export enum REWARD_STATUS {
  AVAILABLE = 0,
  CANBUY = 1,
  GO_RECHARGE = 2,
  /** Its turn comes later, so it has no button. */
  NEXT_REWARD = 3,
  UNAVAILABLE = 4,
  /** Locked, as its button says. */
  FADE_AVAILABLE = 5,
  UNAVAILABLE_BUY = 6,
  RECEIVED = 7,
  HASBUY = 8,
}
