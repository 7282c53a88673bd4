import type { Session } from "./Session";

/** Follows records that change by themselves, and finds those that have changed since a client last got them. */
export class ChangeTracker<R extends object> {
  private readonly told = new WeakMap<Session, Map<number | string, string>>();

  constructor(
    /** The current records for a client, by key. */
    private readonly records: (session: Session) => (readonly [key: number | string, record: R])[],
    /** Marks a record as gone. Without it, clients aren't told. */
    private readonly gone?: (record: R) => R,
  ) {}

  /** Call it as a client gets all records. */
  follow(session: Session): void {
    this.told.set(session, new Map());
    this.takeChanges(session);
  }

  takeChanges(session: Session): R[] {
    const told = this.told.get(session);
    if (!told) return [];
    const records = this.records(session);
    const left = new Set(records.map(([key]) => key));
    const lost = this.gone ? [...told].filter(([key]) => !left.has(key)) : [];
    for (const [key] of lost) told.delete(key);
    const changed = records.flatMap(([key, record]) => {
      const text = JSON.stringify(record, plain);
      if (told.get(key) === text) return [];
      told.set(key, text);
      return [record];
    });
    return [...changed, ...lost.map(([, text]) => this.gone!(JSON.parse(text) as R))];
  }
}

const plain = (_: string, value: unknown): unknown =>
  value instanceof Object && Symbol.iterator in value ? [...(value as Iterable<unknown>)] : value;
