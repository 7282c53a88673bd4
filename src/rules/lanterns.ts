/** A blocked lantern never changes. */
export enum Lantern {
  Dark,
  Lit,
  Blocked,
}

/** Returns a square board after a touch, which switches the lantern and its neighbours. Cells are numbered row by row from 0. */
export function touchLantern(cells: readonly Lantern[], touched: number): Lantern[] {
  const side = Math.sqrt(cells.length);
  const touchedRow = Math.floor(touched / side);
  const touchedColumn = touched % side;
  return cells.map((state, i) => {
    const isNear = Math.abs(Math.floor(i / side) - touchedRow) + Math.abs((i % side) - touchedColumn) <= 1;
    return isNear && state !== Lantern.Blocked ? 1 - state : state;
  });
}
