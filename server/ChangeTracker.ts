import { listsAsArrays } from "./messageText";
import type { Session } from "./Session";

/** Follows records that change by themselves, and finds those that have changed since a client last got them. */
export class ChangeTracker<R extends object> {
  /** The JSON of the records that each client has, by key. */
  private readonly sentTexts = new WeakMap<Session, Map<number | string, string>>();

  constructor(
    /** The current records for a client, by key. */
    private readonly records: (session: Session) => (readonly [key: number | string, record: R])[],
    /** Returns the record that tells a client that this one is gone. Without it, clients aren't told. */
    private readonly markGone?: (record: R) => R,
  ) {}

  /** Call it as a client gets all records. */
  follow(session: Session): void {
    this.sentTexts.set(session, new Map());
    this.takeChanges(session);
  }

  takeChanges(session: Session): R[] {
    const texts = this.sentTexts.get(session);
    if (!texts) return [];
    const changes: R[] = [];
    const keys = new Set<number | string>();
    for (const [key, record] of this.records(session)) {
      keys.add(key);
      const text = JSON.stringify(record, listsAsArrays);
      if (texts.get(key) === text) continue;
      texts.set(key, text);
      changes.push(record);
    }
    if (!this.markGone) return changes;
    for (const [key, text] of texts) {
      if (keys.has(key)) continue;
      texts.delete(key);
      changes.push(this.markGone(JSON.parse(text) as R));
    }
    return changes;
  }
}
