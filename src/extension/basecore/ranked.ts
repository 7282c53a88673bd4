/** Returns the items sorted by their ranks, lowest first; later ranks decide ties. */
export function ranked<T>(items: Iterable<T>, ranksOf: (item: T) => readonly number[]): T[] {
  const compare = (a: readonly number[], b: readonly number[]): number => {
    const firstDifference = a.findIndex((rank, i) => rank !== b[i]);
    return firstDifference < 0 ? 0 : a[firstDifference]! - b[firstDifference]!;
  };
  const rankedItems = Array.from(items, (item) => ({ item, ranks: ranksOf(item) }));
  return rankedItems.sort((a, b) => compare(a.ranks, b.ranks)).map(({ item }) => item);
}
