// The map has flat-topped hexagons. A tile is addressed by cube coordinates with sum 0; by column and row, with
// odd columns half a tile higher; or by an index, row by row from the bottom, where -1 is no tile.
export type Cube = [q: number, r: number, s: number];
export type Offset = [col: number, row: number];

/** Half of √3. */
export const HALF_ROOT = 0.8660254;
/** √3. */
export const ROOT = 1.7320508;

/** Returns the difference between the row and the coordinate r of a column's tiles. */
const rowShift = (col: number): number => (col - (col & 1)) / 2;

export const GuildFortressMapUtil = {
  cube2OffsetCoordinateFlat: (q: number, r: number, _s?: number): Offset => [q, r + rowShift(q)],

  offset2CubeCoordinateFlat(col: number, row: number): Cube {
    const r = row - rowShift(col);
    return [col, r, 0 - (col + r)];
  },

  /** Returns the tile that contains a point, from its exact coordinates. */
  roundCube(exactQ: number, exactR: number): Cube {
    const exactS = -(exactQ + exactR);
    const [q, r, s] = [Math.round(exactQ), Math.round(exactR), Math.round(exactS)];
    const [errorQ, errorR, errorS] = [Math.abs(exactQ - q), Math.abs(exactR - r), Math.abs(exactS - s)];
    // The coordinate with the largest rounding error follows from the other two, as their sum is 0.
    if (errorQ > errorR && errorQ > errorS) return [-(r + s), r, s];
    return errorR > errorS ? [q, -(q + s), s] : [q, r, -(q + r)];
  },

  offset2Index: (col: number, row: number, width: number, height: number): number =>
    col >= 0 && col < width && row >= 0 && row < height ? row * width + col : -1,

  /** Indexes beyond the last tile return a row above the map. */
  index2Offset: (index: number, width: number, height: number): Offset =>
    width <= 0 || height <= 0 || index < 0 ? [-1, -1] : [index % width, Math.min(Math.floor(index / width), height)],
};
