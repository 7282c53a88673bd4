import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { onceReconnected } from "./renewal";

/**
 * Keeps the last sent version of lists that are always sent as a whole. Until the server answers, screens show it and further changes build
 * on it, as the server's own data are older.
 */
export class LastSent<T> {
  private readonly changes = new Map<number, { asked: SentRequest; list: T }>();

  /** `changed` is called when a list has to be redrawn. */
  constructor(private readonly changed: (key: number) => void = () => {}) {}

  /** Returns the sent list, until the server's data are valid again. */
  of(key = 0): T | undefined {
    return this.changes.get(key)?.list;
  }

  keep(asked: SentRequest, list: T, key = 0): SentRequest {
    const change = { asked, list };
    const before = this.changes.get(key);
    if (before) before.asked.isOvertaken = true;
    this.changes.set(key, change);
    this.changed(key);
    const end = (): void => {
      if (this.changes.get(key) !== change) return;
      this.changes.delete(key);
      this.changed(key);
    };
    return asked.whenEnded((outcome) => {
      // Only the data after the reconnect tell whether the server got the list.
      if (outcome === Outcome.Lost) onceReconnected(end);
      else end();
    });
  }
}
