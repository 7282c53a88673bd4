import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { UIEventType } from "@/extension/view/ViewEnums";
import { whenHome } from "../common/homecoming";
import type { Offer } from "./ActivityConfig";

/** What the device remembers of an offer. */
interface Shown {
  /** Midnight, by the device, of the day on which it last opened. */
  day?: number;
  numbers?: number[];
  /** When it last opened. */
  turn?: number;
}

/** A reason for a page to open. */
interface Due {
  isDue(): boolean;
  note(): void;
}

/** Pages that open by themselves, as often as they may. Only an opening that the player sees counts. */
export class Offers {
  /** Pages that are about to open, by key. */
  private readonly waiting = new Map<string, { view: string; dues: Iterable<Due> }>();
  /** Due pages, collected while the data of a login or a new day arrives. */
  private due: Map<string, { turn: number; come(): void }> | undefined;
  /** Offers that weren't chosen, by page and reason. The page may still open for another reason, such as another gift. */
  private readonly skipped = new Set<string>();
  /** Offers seen since the game was started, by page and number. */
  private readonly seenUntilRestart = new Set<string>();
  /** Pages that wait for the main screen to be free, with their reasons. More reasons may be added meanwhile. */
  private readonly queued = new Map<string, Map<string, Due>>();

  constructor() {
    UIMgr.Ins.addListener(UIEventType.OpenAnimationDone, this.onOpened, this);
  }

  /** A new day begins: offers that weren't chosen may open again. */
  resetSkipped(): void {
    this.skipped.clear();
  }

  startCollecting(): void {
    this.due ??= new Map();
  }

  /** All data has come: opens the due page that was shown longest ago. The others wait for another day or login. */
  openNext(): void {
    const [next, ...others] = [...(this.due ?? [])].sort(([, a], [, b]) => a.turn - b.turn);
    this.due = undefined;
    for (const [id] of others) this.skipped.add(id);
    next?.[1].come();
  }

  /** The player has opened the page himself, so it needn't open again. */
  markSeen(key: string): void {
    for (const { note } of this.queued.get(key)?.values() ?? []) note();
    this.queued.delete(key);
  }

  /** Opens a due offer as soon as the main screen is free. During a login or a new day's update, it's only collected for `openNext`. */
  consider(key: string, view: string, { once, isUntilRestart }: Offer, isFirst: boolean, open: () => unknown): void {
    const read = (): Shown => UserCacheMgr.Ins.getData<Shown>(key) ?? {};
    const day = new Date().setHours(0, 0, 0, 0);
    const id = `${key} ${once}`;
    const isSeen = (number: number): boolean => (isUntilRestart ? this.seenUntilRestart.has(id) : !!read().numbers?.includes(number));
    const isDue = (): boolean => (once === "day" ? read().day !== day : once === "delivery" ? isFirst : !isSeen(once));
    if (!isDue() || this.skipped.has(id)) return;
    const note = (): void => {
      const shown = read();
      if (isUntilRestart) this.seenUntilRestart.add(id);
      const seen = typeof once === "number" ? !isUntilRestart && { numbers: [...(shown.numbers ?? []), once] } : { day };
      UserCacheMgr.Ins.saveData(key, { ...shown, ...seen, turn: Date.now() });
    };
    const come = (): void => {
      const before = this.queued.get(key);
      const dues = before ?? new Map<string, Due>();
      dues.set(id, { isDue, note });
      if (before) return;
      this.queued.set(key, dues);
      whenHome(view, () => {
        if (this.queued.get(key) !== dues) return false;
        this.queued.delete(key);
        // The player may have seen the page meanwhile.
        if (![...dues.values()].some((one) => one.isDue())) return false;
        this.waiting.set(key, { view, dues: dues.values() });
        return open();
      });
    };
    if (this.due) this.due.set(id, { turn: read().turn ?? 0, come });
    else come();
  }

  private onOpened(_event: number, [name]: EventArgs): void {
    for (const [key, { view, dues }] of this.waiting) {
      if (view !== name) continue;
      this.waiting.delete(key);
      for (const { note } of dues) note();
    }
  }
}
