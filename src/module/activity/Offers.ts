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

const recordOf = (key: string): PageRecord => UserCacheMgr.Ins.getData<PageRecord>(key) ?? {};

/**
 * Pages that open by themselves, as often as they may. An offer is collected while data arrive, queued until the main screen is free, and
 * opening until the player sees the page: only that counts.
 */
export class Offers {
  /** Due offers by page and reason; undefined unless the data of a login or a new day are arriving. */
  private collected: Map<string, { turn: number; openAtHome(): void }> | undefined;
  /** Collected offers that weren't chosen, by page and reason. The page may still open for another reason, such as another gift. */
  private readonly skipped = new Set<string>();
  /** The reasons to open a page, by its key. More may be added while it waits. */
  private readonly queued = new Map<string, Map<string, Reason>>();
  /** Pages whose prefab is loading or whose animation plays, by key. */
  private readonly opening = new Map<string, { view: string; reasons: readonly Reason[] }>();
  /** Offers seen since the game was started, by page and number. */
  private readonly seenUntilRestart = new Set<string>();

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
  consider(page: OfferedPage, open: () => unknown): void {
    const { key, offer } = page;
    const id = `${key} ${offer.once}`;
    const reason = this.reasonOf(page, id);
    if (!reason.isDue() || this.skipped.has(id)) return;
    const openAtHome = (): void => this.queue(page, id, reason, open);
    if (this.collected) this.collected.set(id, { turn: recordOf(key).turn ?? 0, openAtHome });
    else openAtHome();
  }

  private reasonOf({ key, offer: { once, isUntilRestart }, isFirst = false }: OfferedPage, id: string): Reason {
    const today = new Date().setHours(0, 0, 0, 0);
    return {
      isDue: () => {
        if (once === "delivery") return isFirst;
        if (once === "day") return recordOf(key).day !== today;
        if (isUntilRestart) return !this.seenUntilRestart.has(id);
        return !recordOf(key).numbers?.includes(once);
      },
      markSeen: () => {
        const record = { ...recordOf(key) };
        if (isUntilRestart) this.seenUntilRestart.add(id);
        if (typeof once !== "number") record.day = today;
        else if (!isUntilRestart) record.numbers = [...(record.numbers ?? []), once];
        record.turn = Date.now();
        UserCacheMgr.Ins.saveData(key, record);
      },
    };
  }

  private queue({ key, view }: OfferedPage, id: string, reason: Reason, open: () => unknown): void {
    const queuedReasons = this.queued.get(key);
    if (queuedReasons) {
      queuedReasons.set(id, reason);
      return;
    }
    const reasons = new Map([[id, reason]]);
    this.queued.set(key, reasons);
    whenHome(view, () => {
      if (this.queued.get(key) !== reasons) return false;
      this.queued.delete(key);
      // The player may have seen the page meanwhile.
      if (![...reasons.values()].some(({ isDue }) => isDue())) return false;
      this.opening.set(key, { view, reasons: [...reasons.values()] });
      return open();
    });
  }

  private onOpened(_event: number, [name]: EventArgs): void {
    for (const [key, { view, reasons }] of this.opening) {
      if (view !== name) continue;
      this.opening.delete(key);
      for (const { markSeen } of reasons) markSeen();
    }
  }
}
