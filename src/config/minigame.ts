import { int, jsonOf, lang, listTable, table, text } from "./table";

/** Mini-games of the hall. `cardRes` holds the pictures of their pieces, by type. */
export class MinigameLO extends table({ id: int, type: int, cardRes: jsonOf<Readonly<Record<number, string>>>() }) {}

/** Two points of a grid. */
export type Edge = readonly [from: readonly [x: number, y: number], to: readonly [x: number, y: number]];
/** `mapData` has the edges of a figure, in an order that draws it in one stroke, `points` the shift in cells that centres it. */
export class MiniGameLineLO extends table({ id: int, type: int, points: jsonOf<number[]>(), mapData: jsonOf<readonly Edge[]>() }) {}

/**
 * Boards. Each layer is given by the lengths of its rows; each of the two fans below has `fans` tiles. A board can be cleared with at most
 * `open` incomplete sets at a time.
 */
export class MiniGameMatch3MapLO extends table({ id: int, kinds: int, open: int, fans: int, layers: text }) {}

/** Pieces of the pipe puzzle, with the `id` of their level. Each begins in the cell `posion`, and belongs in `correctPos`. */
export class MiniGamePipeLevelLO extends listTable({
  id: int, name: text, type: int, angle: int, islock: int, posion: int, correctPos: int, levelType: int,
}) {}

/** Levels in which a drawn line protects a goat for `time` seconds. */
export class MiniGameSaveGoatMapLO extends table({
  id: int, type: int, time: int, tips: lang, beeCount: int, stoneCrackPercent: int,
  /** A stroke that saves the goat: x and y of the points that the finger passes. */
  points: jsonOf<readonly number[]>(),
  /** The board's rows from the top, with a letter for each piece. */
  mapData: jsonOf<readonly string[]>(),
}) {}
