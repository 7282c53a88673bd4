export enum touchGoldEventType {
  /** The uses of the day changed. */
  updateInfo,
  /** A use was answered, with the reply. */
  touchGold,
}
