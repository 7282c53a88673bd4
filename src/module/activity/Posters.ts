import { UIMgr } from "@/core/manager/UIMgr";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIEventType } from "@/extension/view/ViewEnums";
import { openAtHome, PopUp } from "../common/homecoming";
import { openScreen } from "../common/openScreen";
import type { Poster } from "./ActPLTView";

/** Seconds until the next poster. */
const PAUSE = 1;

/** Shows posters one after another, however each is closed. */
export class Posters {
  private queue: Poster[] = [];

  constructor() {
    UIMgr.Ins.addListener(UIEventType.Close, (_event: number, [name]: EventArgs) => {
      if (name === "ActPLTView") this.next();
    });
  }

  add(poster: Poster): void {
    if (this.queue.some(({ entrance, activityCode }) => entrance === poster.entrance && activityCode === poster.activityCode)) return;
    this.queue.push(poster);
    if (this.queue.length === 1) this.open();
  }

  get isEmpty(): boolean {
    return !this.queue.length;
  }

  private next(): void {
    this.queue.shift();
    if (this.queue.length) this.open();
  }

  /** Drops the waiting posters, since the player follows the current one. */
  drop(): void {
    this.queue.splice(1);
  }

  private open(): void {
    const open = (): void => {
      const [poster] = this.queue;
      if (poster) openScreen("ActPLTView", poster);
    };
    TimeMgr.Ins.callLater(PAUSE, () => openAtHome("ActPLTView", open, PopUp.Offer));
  }
}
