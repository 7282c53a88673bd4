/** What the details of an entity offer. */
export enum EntityActionType {
  /** A short explanation. */
  Detial,
  /** All that the player can do with it. */
  Detial_User,
  /** A reward still to be had. */
  Detial_Reward,
}

/** How the player is told that they hold too little. */
export enum EntityGetWayType {
  Text = 0,
  /** What shows where there is more. */
  Panel = 1,
}
