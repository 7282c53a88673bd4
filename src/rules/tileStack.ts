// Rules of the tile stacking puzzle: which tiles are free, and a deal that can always be cleared.

export interface TilePlace {
  x: number;
  y: number;
  layer: number;
}

/** Tiles in a set. */
export const SET_SIZE = 3;
/** Capacity of the tray. */
export const TRAY_SIZE = 7;

/** Whether another tile lies on top. */
export const isCovered = (place: TilePlace, others: readonly TilePlace[]): boolean =>
  others.some(({ x, y, layer }) => layer > place.layer && Math.abs(x - place.x) < 1 && Math.abs(y - place.y) < 1);

/** Returns a level's positions: centred layers, given by the lengths of their rows, and two fans below, each of `fans` tiles. */
export function placesOf(layers: string, fans: number): TilePlace[] {
  const places = layers.split(" ").flatMap((rows, layer) =>
    [...rows].flatMap((length, row) =>
      Array.from({ length: +length }, (_, i) => ({ x: i - (+length - 1) / 2, y: row - (rows.length - 1) / 2, layer }))));
  const below = Math.max(...places.map(({ y }) => y)) + 1.3;
  const fan = (side: number): TilePlace[] => Array.from({ length: fans }, (_, i) => ({ x: side * (3.1 - i * 0.28), y: below, layer: i }));
  return [...places, ...fan(-1), ...fan(1)];
}

/**
 * Returns a kind for each position, such that the board can be cleared with at most `open` incomplete sets at a time. Up to 3 always fit
 * into the tray.
 */
export function deal(places: readonly TilePlace[], sets: readonly (readonly number[])[], open: number, random: () => number): number[] {
  const pick = <T>(items: readonly T[]): T => items[Math.floor(random() * items.length)]!;
  const emptyPlaces = [...places];
  const waitingSets = sets.map((set) => [...set]);
  const openSets: number[][] = [];
  const kinds = new Map<TilePlace, number>();
  while (emptyPlaces.length) {
    while (openSets.length < open && waitingSets.length) openSets.push(waitingSets.shift()!);
    const place = pick(emptyPlaces.filter((candidate) => !isCovered(candidate, emptyPlaces)));
    const set = pick(openSets);
    kinds.set(place, set.pop()!);
    if (!set.length) openSets.splice(openSets.indexOf(set), 1);
    emptyPlaces.splice(emptyPlaces.indexOf(place), 1);
  }
  return places.map((place) => kinds.get(place)!);
}

/** Returns sets for a number of tiles and of kinds. */
export const setsOf = (tiles: number, kinds: number): number[][] =>
  Array.from({ length: tiles / SET_SIZE }, (_, i) => Array.from({ length: SET_SIZE }, () => i % kinds));

/** Returns the sets for a board with some tiles already taken. Those that need the fewest tiles come first. */
export function remainingSets(onBoard: readonly number[]): number[][] {
  const counts = new Map<number, number>();
  for (const kind of onBoard) counts.set(kind, (counts.get(kind) ?? 0) + 1);
  return [...counts]
    .flatMap(([kind, count]) => {
      const sets = Array.from({ length: Math.floor(count / SET_SIZE) }, () => Array.from({ length: SET_SIZE }, () => kind));
      return count % SET_SIZE ? [Array.from({ length: count % SET_SIZE }, () => kind), ...sets] : sets;
    })
    .sort((a, b) => a.length - b.length);
}
