/** What the details of an entity offer. */
export enum EntityActionType {
  /** A short explanation. */
  Detial,
  /** All that the player can do with it. */
  Detial_User,
  /** For a reward that isn't received yet. */
  Detial_Reward,
}

/** How the player is told that they hold too little. */
export enum EntityGetWayType {
  Text = 0,
  /** A panel with the ways to obtain more. */
  Panel = 1,
}
