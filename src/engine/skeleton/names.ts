export type IndexByName = ReadonlyMap<string, number>;

export const indexByName = (parts: readonly { name: string }[] = []): IndexByName => new Map(parts.map(({ name }, i) => [name, i]));

export function indexOf(indexes: IndexByName, name: string): number {
  const index = indexes.get(name);
  if (index === undefined) throw new Error(`there is no ${name}`);
  return index;
}
