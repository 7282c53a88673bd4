import type { FriendHomelandListViewType, FriendHomelandMainViewOpenWay } from "./FriendViewType";

/** A visit to a homeland: its owner, and how the player got there. */
export interface HomeVisit {
  playerId: number;
  openWay?: FriendHomelandMainViewOpenWay;
  /** List that the arrows step through. */
  selectListType?: FriendHomelandListViewType;
}
