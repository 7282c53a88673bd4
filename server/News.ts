import type { Session } from "./Session";

/** Records that clients have asked for and that change by themselves: finds those that have changed since they were told. */
export class News<R extends object> {
  private readonly told = new WeakMap<Session, Map<number | string, string>>();

  constructor(
    /** What a client is to know now, by key. */
    private readonly records: (session: Session) => (readonly [key: number | string, record: R])[],
    /** What a record says that is gone; without it clients hear nothing of that. */
    private readonly gone?: (record: R) => R,
  ) {}

  /** A client gets all that there is now. */
  follow(session: Session): void {
    this.told.set(session, new Map());
    this.of(session);
  }

  of(session: Session): R[] {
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
