/** A run through the maze: none yet in this period, under way, over. */
export enum AbyssMazeGameStatus_AbyssMaze_Enum {
  Zero = 0,
  Gaming = 1,
  End = 2,
}
