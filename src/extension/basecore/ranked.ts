/** Returns the items sorted by their ranks, lowest first; later ranks decide ties. */
export function ranked<T>(items: Iterable<T>, ranksOf: (item: T) => readonly number[]): T[] {
  const order = (a: readonly number[], b: readonly number[]): number => {
    const i = a.findIndex((rank, place) => rank !== b[place]);
    return i < 0 ? 0 : a[i]! - b[i]!;
  };
  const all = Array.from(items, (item) => ({ item, ranks: ranksOf(item) }));
  return all.sort((a, b) => order(a.ranks, b.ranks)).map(({ item }) => item);
}
