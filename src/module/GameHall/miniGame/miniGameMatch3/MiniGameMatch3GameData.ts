/** The three props. */
export enum ITEM_TYPE {
  GetOut,
  Shuffle,
  Recall,
}

/** Number of each prop at the start of a level, and how many more can be gained in it. */
const PROPS = { atStart: 1, gainable: 2 };

/** The props of the level being played. */
export class MiniGameMatch3GameData {
  private counts: Partial<Record<ITEM_TYPE, number>> = {};
  private gainedCounts: Partial<Record<ITEM_TYPE, number>> = {};

  reset(): void {
    this.counts = {};
    this.gainedCounts = {};
  }

  getItemCountByType(type: ITEM_TYPE): number {
    return this.counts[type] ?? PROPS.atStart;
  }

  /** How many more the player can still gain. */
  getItemRequestCountByType(type: ITEM_TYPE): number {
    return PROPS.gainable - (this.gainedCounts[type] ?? 0);
  }

  use(type: ITEM_TYPE): void {
    this.counts[type] = this.getItemCountByType(type) - 1;
  }

  grant(type: ITEM_TYPE): void {
    this.gainedCounts[type] = (this.gainedCounts[type] ?? 0) + 1;
    this.counts[type] = this.getItemCountByType(type) + 1;
  }
}
