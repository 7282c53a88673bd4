/** A blocked lantern never changes. */
export enum Lantern {
  Dark,
  Lit,
  Blocked,
}

/** Returns a square board after a touch, which switches the lantern and its neighbours. Cells are numbered row by row from 0. */
export function touchLantern(cells: readonly Lantern[], touched: number): Lantern[] {
  const side = Math.sqrt(cells.length);
  const [row, column] = [Math.floor(touched / side), touched % side];
  return cells.map((state, i) => {
    const isNear = Math.abs(Math.floor(i / side) - row) + Math.abs((i % side) - column) <= 1;
    return isNear && state !== Lantern.Blocked ? 1 - state : state;
  });
}
