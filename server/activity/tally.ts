type Figures<T> = { [K in keyof T]?: number };

/** Adds to the figures of the entry with a key, or creates it: `tally(data.giftMap, { id }, { num })`. */
export function tally<T extends object>(entries: T[], key: Figures<T>, added: Figures<T>): void {
  const keyNames = Object.keys(key) as (keyof T)[];
  const entry = entries.find((known) => keyNames.every((name) => known[name] === key[name])) as Figures<T> | undefined;
  if (!entry) {
    entries.push({ ...key, ...added } as T);
    return;
  }
  for (const [name, num] of Object.entries(added) as [keyof T, number][]) entry[name] = (entry[name] ?? 0) + num;
}
