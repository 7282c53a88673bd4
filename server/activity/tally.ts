type Figures<T> = { [K in keyof T]?: number };

/** Adds to the figures of an entry, or creates it: `tally(data.giftMap, { id }, { num })`. */
export function tally<T extends object>(all: T[], one: Figures<T>, more: Figures<T>): void {
  const names = Object.keys(one) as (keyof T)[];
  const known = all.find((entry) => names.every((name) => entry[name] === one[name])) as Figures<T> | undefined;
  if (!known) all.push({ ...one, ...more } as T);
  else for (const [name, num] of Object.entries(more) as [keyof T, number][]) known[name] = (known[name] ?? 0) + num;
}
