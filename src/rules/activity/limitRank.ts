import type { ListRule } from "../activity";

/** A leaderboard, and the least figure that is listed there. */
type SentBoard = readonly [rankType: number, threshold: number];
const readBoards = (sent: readonly SentBoard[]) => sent.map(([rankType, threshold]) => ({ rankType, threshold }));

/** Leaderboards of what players do during the run. */
export const limitRank: ListRule<typeof readBoards, { counts: Record<number, number> }> = () => [];
limitRank.readConfig = readBoards;
limitRank.initialData = { counts: {} };
