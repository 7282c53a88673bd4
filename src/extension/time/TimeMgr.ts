import { List } from "../basecore/List";
import { ins } from "../basecore/state";
import { BaseLog } from "../log/BaseLog";
import { type IPoolInstance, PoolMgr } from "../pool/PoolMgr";
import { type IUpdate, UpdateMgr } from "../update/UpdateMgr";

type Callback = () => void;

/** Seconds. Shorter periods run once a frame. */
const SHORTEST_PERIOD = 1 / 60;

/** One scheduled call. */
export class TimerData implements IPoolInstance {
  id = 0;
  handler: Callback | undefined;
  owner: object | undefined;
  repeats = false;
  /** The delay or period in seconds. */
  interval = 0;
  /** When the next call is due, by the clock of `TimeMgr`. */
  nextTrick = 0;
  /** Number of the pass that must leave it out. */
  skippedPass = 0;
  /** Number of the frame that must leave it out; -1 for none. */
  skippedFrame = -1;

  impl(): void {}

  recover(): void {
    this.handler = this.owner = undefined;
    this.skippedFrame = -1;
  }
}

/** All timers of the game logic. The clock adds up the frames' seconds, so it pauses with the game. */
export class TimeMgr extends BaseLog implements IUpdate {
  static get Ins(): TimeMgr {
    return ins(TimeMgr);
  }

  /** Sorted with the next one due last, so that removing it or adding a near one is cheap. */
  private readonly timers = new List<TimerData>();
  private readonly byId = new Map<number, TimerData>();
  private clock = 0;
  private lastId = 0;
  /** Number of the pass through the due timers, one a frame. */
  private pass = 0;

  constructor() {
    super();
    UpdateMgr.Ins.addUpdateHandler(this);
  }

  get timestamp(): number {
    return this.clock;
  }

  /** Seconds since the page opened, by the device; runs on while the game is paused. */
  get realTime(): number {
    return performance.now() / 1000;
  }

  /** Calls once, after a delay in seconds. */
  callLater(delay: number, handler: Callback, owner?: object): number {
    return this.schedule(delay, handler, owner).id;
  }

  /** Calls repeatedly, first after one interval, in seconds. */
  callInterval(interval: number, handler: Callback, owner?: object): number {
    const timer = this.schedule(interval, handler, owner);
    timer.repeats = true;
    return timer.id;
  }

  /** Calls once, in the next frame. This frame's layout is done by then. */
  callFew(handler: Callback, owner?: object): number {
    const timer = this.schedule(0, handler, owner);
    // Before the first frame there is none to leave out.
    timer.skippedFrame = UpdateMgr.Ins.frameCount || -1;
    return timer.id;
  }

  remove(id?: number | null): void {
    const timer = this.byId.get(id ?? 0);
    if (!timer) return;
    this.byId.delete(timer.id);
    this.timers.remove(timer);
    PoolMgr.Ins.recover(timer);
  }

  onUpdate(dt: number): void {
    this.clock += dt;
    this.pass++;
    for (let timer = this.takeDue(); timer; timer = this.takeDue()) {
      if (timer.skippedFrame === UpdateMgr.Ins.frameCount) {
        timer.skippedFrame = -1;
        this.insertTimer(timer, this.clock);
      } else {
        this.run(timer);
      }
    }
  }

  sortPriority(a?: TimerData | null, b?: TimerData | null): number {
    return a && b ? Math.sign(a.nextTrick - b.nextTrick) : 0;
  }

  private schedule(interval: number, handler: Callback, owner: object | undefined): TimerData {
    const timer = PoolMgr.Ins.impl(TimerData);
    timer.id = ++this.lastId;
    timer.handler = handler;
    timer.owner = owner;
    timer.repeats = false;
    timer.interval = Math.max(interval || 0, 0);
    this.byId.set(timer.id, timer);
    this.insertTimer(timer, this.clock + timer.interval);
    return timer;
  }

  /** Inserts a timer behind those due at the same time. */
  private insertTimer(timer: TimerData, dueTime: number): void {
    timer.nextTrick = dueTime;
    // A timer that is overdue may still run in this pass, any other in the next one at the earliest.
    timer.skippedPass = dueTime < this.clock ? 0 : this.pass;
    this.timers.insert(this.placeOf(timer), timer);
  }

  private placeOf(timer: TimerData): number {
    // Most belong among the last few.
    const lastFew = Math.max(this.timers.length - 8, 0);
    let low = this.sortPriority(this.timers.get(lastFew), timer) > 0 ? lastFew : 0;
    let high = this.timers.length;
    while (low < high) {
      const middle = (low + high) >> 1;
      if (this.sortPriority(this.timers.get(middle), timer) > 0) low = middle + 1;
      else high = middle;
    }
    return low;
  }

  /** Removes the next timer that is due in this pass from the list. */
  private takeDue(): TimerData | null {
    const next = this.timers.get(this.timers.length - 1);
    // Timers that this pass has added come after all others that are due, so that none waits behind them.
    const isDue = next && next.nextTrick <= this.clock && next.skippedPass !== this.pass;
    return isDue ? this.timers.pop() : null;
  }

  private run(timer: TimerData): void {
    const { handler, owner, repeats, interval } = timer;
    // Before the call, which may remove the timer.
    if (!repeats) this.byId.delete(timer.id);
    else if (interval < SHORTEST_PERIOD) this.insertTimer(timer, this.clock);
    // After a long frame this makes up for missed periods: some callbacks count seconds by their calls.
    else this.insertTimer(timer, timer.nextTrick + interval);
    try {
      handler!.call(owner);
    } catch (error) {
      this.logError(error);
    }
    if (!repeats) PoolMgr.Ins.recover(timer);
  }
}
