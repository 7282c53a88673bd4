import { type Asked, Outcome } from "@/extension/socket/Asked";
import { onceRenewed } from "./renewal";

/**
 * Lists that the server gets whole, by key, as they were sent last. Until that is answered the screens show them, and the next
 * change builds on them: what the server has told is older.
 */
export class LastSent<T> {
  private readonly changes = new Map<number, { asked: Asked; list: T }>();

  /** `changed` has the screens look again. */
  constructor(private readonly changed: (key: number) => void = () => {}) {}

  /** None once the server's own counts. */
  of(key = 0): T | undefined {
    return this.changes.get(key)?.list;
  }

  keep(asked: Asked, list: T, key = 0): Asked {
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
    return asked.ended((outcome) => {
      // Only the next link's data tell whether the server has it.
      if (outcome === Outcome.Lost) onceRenewed(end);
      else end();
    });
  }
}
