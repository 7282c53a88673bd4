import { TimeMgr } from "../time/TimeMgr";
import type { GameSpine } from "./GameSpine";

/** An animation that doesn't come to its end isn't waited for any longer. */
const LIMIT = 2.5;

/** Plays an animation once and then goes on, also when it is missing. Gives what stops that: `this.undo(playOnce(…))`. */
export function playOnce(spine: GameSpine, action: string, done?: () => void): () => void {
  const stop = (): void => {
    TimeMgr.Ins.remove(timer);
    spine.setCompleteListener(null);
  };
  const end = (): void => {
    stop();
    done?.();
  };
  const timer = TimeMgr.Ins.callLater(LIMIT, end);
  spine.setCompleteListener(end);
  spine.restart(action);
  return stop;
}

/** The same for an animation that is seen only while it plays. */
export function showOnce(spine: GameSpine, action: string, done?: () => void): () => void {
  spine.node.active = true;
  return playOnce(spine, action, () => {
    spine.node.active = false;
    done?.();
  });
}
