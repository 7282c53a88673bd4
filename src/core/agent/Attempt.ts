import { retryPause } from "@/extension/basecore/retryPause";
import { TimeMgr } from "@/extension/time/TimeMgr";

const TRIES = 3;
/** Whoever has waited for so long is told at the next failure, even if some tries are left. */
export const PATIENCE_SECONDS = 45;

/** An attempt to log in: a few tries with pauses between them, while the player is patient. */
export class Attempt {
  private readonly begunAt = TimeMgr.Ins.timestamp;
  private failures = 0;

  constructor(private readonly patienceSeconds = PATIENCE_SECONDS) {}

  /** Counts a failed try. Tries again after a pause, or returns false if the player has to be told. */
  retry(again: () => void): boolean {
    this.failures++;
    if (this.failures >= TRIES || TimeMgr.Ins.timestamp - this.begunAt >= this.patienceSeconds) return false;
    TimeMgr.Ins.callLater(retryPause(this.failures), again);
    return true;
  }
}
