/** The three props. */
export enum ITEM_TYPE {
  GetOut,
  Shuffle,
  Recall,
}

/** Per level and prop: the number at the start, and how many more can be gained. */
const PROPS = { held: 1, more: 2 };

/** The props of the level being played. */
export class MiniGameMatch3GameData {
  private held: Partial<Record<ITEM_TYPE, number>> = {};
  private got: Partial<Record<ITEM_TYPE, number>> = {};

  reset(): void {
    this.held = {};
    this.got = {};
  }

  getItemCountByType(type: ITEM_TYPE): number {
    return this.held[type] ?? PROPS.held;
  }

  getItemRequestCountByType(type: ITEM_TYPE): number {
    return PROPS.more - (this.got[type] ?? 0);
  }

  use(type: ITEM_TYPE): void {
    this.held[type] = this.getItemCountByType(type) - 1;
  }

  grant(type: ITEM_TYPE): void {
    this.got[type] = (this.got[type] ?? 0) + 1;
    this.held[type] = this.getItemCountByType(type) + 1;
  }
}
