import type { FriendHomelandListViewType, FriendHomelandMainViewOpenWay } from "./FriendViewType";

/** Whose homeland is on the screen, and from where the player has come. */
export interface HomeVisit {
  playerId: number;
  openWay?: FriendHomelandMainViewOpenWay;
  /** The list whose next homeland the arrows lead to. */
  selectListType?: FriendHomelandListViewType;
}

/** How things wobble there. */
export const WOBBLE = { angle: 5, swings: 3, pause: 0.4 };
