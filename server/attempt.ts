import { note } from "./store";

interface Attempt {
  /** Parts of records, as they were. */
  kept: Map<object, string>;
  /** Puts back what has changed, the last change first. */
  undo: (() => void)[];
  news: (() => void)[];
}

let current: Attempt | undefined;
let changes = 0;

/** Another number as soon as anything that is saved may have changed. */
export const changesNow = (): number => changes;

/** Changes all that it should, or nothing if it fails. What players are told of it waits for its end; attempts may nest. */
export function attempt<T>(act: () => T): T {
  const outer = current;
  const own: Attempt = (current = { kept: new Map(), undo: [], news: [] });
  let result: T;
  try {
    result = act();
  } catch (error) {
    for (const putBack of own.undo.reverse()) putBack();
    throw error;
  } finally {
    current = outer;
  }
  if (Array.from(own.kept).some(([part, text]) => JSON.stringify(part) !== text)) changes++;
  outer?.undo.push(...own.undo);
  for (const tell of own.news) afterwards(tell);
  return result;
}

/** Says how to put back what changes now, should the attempt fail. */
export function onFailure(putBack: () => void): void {
  current?.undo.push(putBack);
}

/** Once all has succeeded; at once when nothing is under way. */
export function afterwards(act: () => void): void {
  if (current) current.news.push(act);
  else act();
}

/** Keeps a part of a record as it is now. Whoever changes parts asks for them first, and so needn't think of it. */
export function keep<T extends object>(part: T): T {
  if (!current) changes++;
  if (!current || current.kept.has(part)) return part;
  const text = JSON.stringify(part);
  current.kept.set(part, text);
  onFailure(() => restore(part as Fields, JSON.parse(text) as Fields));
  return part;
}

/** Gives other values to fields of what is saved itself, such as an account, a player or the clock. */
export function change<T extends object>(record: T, fields: Partial<T>): void {
  for (const field of Object.keys(fields) as (keyof T & string)[]) {
    note(record, field);
    const [had, before] = [Object.hasOwn(record, field), record[field]];
    if (before !== fields[field]) changes++;
    onFailure(() => (had ? (record[field] = before) : delete record[field]));
  }
  Object.assign(record, fields);
}

type Fields = Record<string, unknown>;
const isRecord = (value: unknown): value is Fields => typeof value === "object" && value !== null && !Array.isArray(value);

/** Records stay the same objects: somebody may hold them. */
function restore(part: Fields, saved: Fields): void {
  for (const key of Object.keys(part)) if (!(key in saved)) delete part[key];
  for (const [key, value] of Object.entries(saved)) {
    const own = part[key];
    if (isRecord(own) && isRecord(value)) restore(own, value);
    else part[key] = value;
  }
}
