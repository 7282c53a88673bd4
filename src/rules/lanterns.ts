/** The states of a lantern; a blocked one never changes. */
export enum Lantern {
  Dark,
  Lit,
  Blocked,
}

/** A square of lanterns after one of them was touched: it and its neighbours switch. Cells are counted line by line from 0. */
export function switched(cells: readonly Lantern[], touched: number): Lantern[] {
  const side = Math.sqrt(cells.length);
  const [row, column] = [Math.floor(touched / side), touched % side];
  return cells.map((state, i) => {
    const isNear = Math.abs(Math.floor(i / side) - row) + Math.abs((i % side) - column) <= 1;
    return isNear && state !== Lantern.Blocked ? 1 - state : state;
  });
}
