import type { Fields } from "./difference";
import { noteChange } from "./store";

interface Attempt {
  /** JSON of changed parts, from before the change. */
  before: Map<object, string>;
  /** Undo callbacks, run from last to first. */
  undo: (() => void)[];
  onSuccess: (() => void)[];
}

let current: Attempt | undefined;
let changes = 0;

/** Returns a counter that rises whenever saved data may have changed. */
export const changeCount = (): number => changes;

/** Runs `act`, and undoes its changes if it throws. Messages to players wait until it has succeeded. Attempts may nest. */
export function attempt<T>(act: () => T): T {
  const outer = current;
  const inner: Attempt = { before: new Map(), undo: [], onSuccess: [] };
  current = inner;
  let result: T;
  try {
    result = act();
  } catch (error) {
    for (const putBack of inner.undo.reverse()) putBack();
    throw error;
  } finally {
    current = outer;
  }
  if (Array.from(inner.before).some(([part, text]) => JSON.stringify(part) !== text)) changes++;
  outer?.undo.push(...inner.undo);
  for (const callback of inner.onSuccess) onSuccess(callback);
  return result;
}

/** Adds a callback that undoes a change if the attempt fails. */
export function onFailure(putBack: () => void): void {
  current?.undo.push(putBack);
}

/** Calls `act` after the attempt succeeds; at once without one. */
export function onSuccess(act: () => void): void {
  if (current) current.onSuccess.push(act);
  else act();
}

/** Notes the state of a part, so that a failed attempt can restore it. `records` and `shared` call this. */
export function noteForUndo<T extends object>(part: T): T {
  if (!current) changes++;
  if (!current || current.before.has(part)) return part;
  const text = JSON.stringify(part);
  current.before.set(part, text);
  onFailure(() => restore(part as Fields, JSON.parse(text) as Fields));
  return part;
}

/** Sets fields outside of `records` and `shared`, such as an account's or the clock. */
export function change<T extends object>(record: T, fields: Partial<T>): void {
  for (const field of Object.keys(fields) as (keyof T & string)[]) {
    noteChange(record, field);
    const hadField = Object.hasOwn(record, field);
    const before = record[field];
    if (before !== fields[field]) changes++;
    onFailure(() => {
      if (hadField) record[field] = before;
      else delete record[field];
    });
  }
  Object.assign(record, fields);
}

const isRecord = (value: unknown): value is Fields => typeof value === "object" && value !== null && !Array.isArray(value);

/** Restores in place, as others may hold the objects. */
function restore(part: Fields, saved: Fields): void {
  for (const key of Object.keys(part)) if (!(key in saved)) delete part[key];
  for (const [key, value] of Object.entries(saved)) {
    const field = part[key];
    if (isRecord(field) && isRecord(value)) restore(field, value);
    else part[key] = value;
  }
}
