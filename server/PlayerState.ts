/** One role as the server keeps it. */
export interface PlayerState {
  playerId: number;
  name: string;
  level: number;
  exp: number;
  fightCap: number;
  createDt: number;
  avatar: string;
  frame: string;
  guideInfo: string;
  /** The idle section under way. */
  section: number;
  /** Currency amounts by code. */
  money: Record<number, number>;
  /** Item amounts by code. */
  items: Record<number, number>;
}

export const newPlayer = (playerId: number, now: number): PlayerState => ({
  playerId,
  name: `狗将${playerId}`,
  level: 1,
  exp: 0,
  fightCap: 100,
  createDt: now,
  avatar: "",
  frame: "",
  guideInfo: "",
  // No battle leads on yet, so the way is open to most features.
  section: 22,
  money: {},
  items: {},
});
