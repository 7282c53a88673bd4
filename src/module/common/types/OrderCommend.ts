/** The occasions that pop-ups wait for. */
export enum OrderCommendType {
  /** The player has seen their rewards. */
  OnRewardGet = 1,
}

/** Order of the pop-ups. */
export enum OnRewardGetOrderType {
  LevelUp,
  TriggerGifts,
}

/** A pop-up that waits for an occasion. */
export interface OrderCommend {
  order: number;
  /** Whether it is due. */
  judgeFunc(): unknown;
  judgeFuncThisObj?: object;
  /** Shows it. */
  commendFunc(): void;
  commendFuncThisObj?: object;
}
