import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { UIEventType } from "@/extension/view/ViewEnums";
import { whenHome } from "../common/homecoming";
import type { Offer } from "./ActivityConfig";

/** What the device remembers of a page that opens by itself. */
interface PageRecord {
  /** Midnight, by the device, of the day on which it last opened. */
  day?: number;
  /** Numbers of the offers that the player has seen. */
  numbers?: number[];
  /** When it last opened. */
  turn?: number;
}

/** A reason for a page to open, such as a new day or a certain gift. */
interface Reason {
  isDue(): boolean;
  /** Remembers that the player has seen the page for this reason. */
  markSeen(): void;
}

/** A page that may open by itself. */
interface OfferedPage {
  key: string;
  /** Name of the screen. */
  view: string;
  offer: Offer;
  /** Whether these are the first data of a login or a day. */
  isFirst?: boolean;
}

/** Pages that open by themselves, as often as they may. Only an opening that the player sees counts. */
export class Offers {
  /** Pages that are about to open, by key. */
  private readonly opening = new Map<string, { view: string; reasons: Iterable<Reason> }>();
  /** Due offers by page and reason, collected while the data of a login or a new day arrives. */
  private collected: Map<string, { turn: number; openAtHome(): void }> | undefined;
  /** Offers that weren't chosen, by page and reason. The page may still open for another reason, such as another gift. */
  private readonly skipped = new Set<string>();
  /** Offers seen since the game was started, by page and number. */
  private readonly seenUntilRestart = new Set<string>();
  /** Pages that wait for the main screen to be free, with their reasons. More reasons may be added meanwhile. */
  private readonly queued = new Map<string, Map<string, Reason>>();

  constructor() {
    UIMgr.Ins.addListener(UIEventType.OpenAnimationDone, this.onOpened, this);
  }

  /** A new day begins: offers that weren't chosen may open again. */
  resetSkipped(): void {
    this.skipped.clear();
  }

  startCollecting(): void {
    this.collected ??= new Map();
  }

  /** All data has come: opens the due page that was shown longest ago. The others wait for another day or login. */
  openNext(): void {
    const offers = Array.from(this.collected ?? [], ([id, offer]) => ({ id, ...offer }));
    const [next, ...skipped] = offers.sort((a, b) => a.turn - b.turn);
    this.collected = undefined;
    for (const { id } of skipped) this.skipped.add(id);
    next?.openAtHome();
  }

  /** The player has opened the page himself, so it needn't open again. */
  markSeen(key: string): void {
    for (const { markSeen } of this.queued.get(key)?.values() ?? []) markSeen();
    this.queued.delete(key);
  }

  /** Opens a due offer as soon as the main screen is free. During a login or a new day's update, it's only collected for `openNext`. */
  consider({ key, view, offer: { once, isUntilRestart }, isFirst = false }: OfferedPage, open: () => unknown): void {
    const readRecord = (): PageRecord => UserCacheMgr.Ins.getData<PageRecord>(key) ?? {};
    const today = new Date().setHours(0, 0, 0, 0);
    const id = `${key} ${once}`;
    const isDue = (): boolean => {
      if (once === "delivery") return isFirst;
      if (once === "day") return readRecord().day !== today;
      if (isUntilRestart) return !this.seenUntilRestart.has(id);
      return !readRecord().numbers?.includes(once);
    };
    if (!isDue() || this.skipped.has(id)) return;
    const markSeen = (): void => {
      const record = { ...readRecord() };
      if (isUntilRestart) this.seenUntilRestart.add(id);
      if (typeof once !== "number") record.day = today;
      else if (!isUntilRestart) record.numbers = [...(record.numbers ?? []), once];
      record.turn = Date.now();
      UserCacheMgr.Ins.saveData(key, record);
    };
    const openAtHome = (): void => {
      const queuedReasons = this.queued.get(key);
      if (queuedReasons) {
        queuedReasons.set(id, { isDue, markSeen });
        return;
      }
      const reasons = new Map<string, Reason>([[id, { isDue, markSeen }]]);
      this.queued.set(key, reasons);
      whenHome(view, () => {
        if (this.queued.get(key) !== reasons) return false;
        this.queued.delete(key);
        // The player may have seen the page meanwhile.
        if (![...reasons.values()].some((reason) => reason.isDue())) return false;
        this.opening.set(key, { view, reasons: reasons.values() });
        return open();
      });
    };
    if (this.collected) this.collected.set(id, { turn: readRecord().turn ?? 0, openAtHome });
    else openAtHome();
  }

  private onOpened(_event: number, [name]: EventArgs): void {
    for (const [key, { view, reasons }] of this.opening) {
      if (view !== name) continue;
      this.opening.delete(key);
      for (const { markSeen } of reasons) markSeen();
    }
  }
}
