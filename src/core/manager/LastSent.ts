import { type Asked, Outcome } from "@/extension/socket/Asked";
import { onRenewed } from "./renewal";

/**
 * Lists that the server gets whole, by key, as they were sent last. Until that is answered the screens show them, and the next
 * change builds on them: what the server has told is older.
 */
export class LastSent<T> {
  private readonly lists = new Map<number, T>();

  /** `changed` has the screens look again. */
  constructor(private readonly changed: (key: number) => void = () => {}) {}

  /** None once the server's own counts. */
  of(key = 0): T | undefined {
    return this.lists.get(key);
  }

  keep(asked: Asked, list: T, key = 0): Asked {
    this.lists.set(key, list);
    this.changed(key);
    const end = (): void => {
      if (this.lists.get(key) !== list) return;
      this.lists.delete(key);
      this.changed(key);
    };
    return asked.ended((outcome) => {
      if (outcome !== Outcome.Lost) return end();
      // Only the next link's data tell whether the server has it.
      const stop = onRenewed(() => {
        stop();
        end();
      });
    });
  }
}
