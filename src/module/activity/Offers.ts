import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { UIEventType } from "@/extension/view/ViewEnums";
import { whenHome } from "../common/homecoming";
import type { Offer } from "./ActivityConfig";

/** What the device remembers of an offer. */
interface Shown {
  /** The device's midnight. */
  day?: number;
  numbers?: number[];
  /** When it last opened. */
  turn?: number;
}

/** What a page is due for. */
interface Due {
  isDue(): boolean;
  note(): void;
}

/** Pages that open by themselves, as often as they may. Only an opening that the player sees counts. */
export class Offers {
  /** Pages on their way, by what they go by. */
  private readonly waiting = new Map<string, { view: string; dues: Iterable<Due> }>();
  /** Pages that the data of a login or a new day make due, while these come. */
  private due: Map<string, { turn: number; come(): void }> | undefined;
  /** What has left its turn to others: a page with what it was due for. Another gift of it may come. */
  private readonly passed = new Set<string>();
  /** Numbers that have been seen since the game was started, with their pages. */
  private readonly ofRun = new Set<string>();
  /** Pages that wait for a quiet moment. More may come meanwhile that they show as well. */
  private readonly queued = new Map<string, Map<string, Due>>();

  constructor() {
    UIMgr.Ins.addListener(UIEventType.OpenAnimationDone, this.onOpened, this);
  }

  /** A new day begins: who has waited may come now. */
  renew(): void {
    this.passed.clear();
  }

  gather(): void {
    this.due ??= new Map();
  }

  /** All have come: the one whose turn was longest ago opens. The others stay due for another day or login. */
  choose(): void {
    const [next, ...others] = [...(this.due ?? [])].sort(([, a], [, b]) => a.turn - b.turn);
    this.due = undefined;
    for (const [id] of others) this.passed.add(id);
    next?.[1].come();
  }

  /** The player has opened by himself what was to open. */
  seen(key: string): void {
    for (const { note } of this.queued.get(key)?.values() ?? []) note();
    this.queued.delete(key);
  }

  /** An offer that becomes due by playing waits for a quiet moment. */
  consider(key: string, view: string, { once, isOfRun }: Offer, isFirst: boolean, open: () => unknown): void {
    const read = (): Shown => UserCacheMgr.Ins.getData<Shown>(key) ?? {};
    const day = new Date().setHours(0, 0, 0, 0);
    const id = `${key} ${once}`;
    const isSeen = (number: number): boolean => (isOfRun ? this.ofRun.has(id) : !!read().numbers?.includes(number));
    const isDue = (): boolean => (once === "day" ? read().day !== day : once === "delivery" ? isFirst : !isSeen(once));
    if (!isDue() || this.passed.has(id)) return;
    const note = (): void => {
      const shown = read();
      if (isOfRun) this.ofRun.add(id);
      const seen = typeof once === "number" ? !isOfRun && { numbers: [...(shown.numbers ?? []), once] } : { day };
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
        // Asked for twice, it has been seen meanwhile.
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
