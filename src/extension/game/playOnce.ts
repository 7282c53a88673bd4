import { TimeMgr } from "../time/TimeMgr";
import type { GameSpine } from "./GameSpine";

/** Longest wait for an animation to end. */
const TIMEOUT_SECONDS = 2.5;

/** Plays an animation once, then calls `done`, also when it is missing. Returns a function that cancels: `this.undo(playOnce(…))`. */
export function playOnce(spine: GameSpine, action: string, done?: () => void): () => void {
  const stop = (): void => {
    TimeMgr.Ins.remove(timer);
    spine.setCompleteListener(null);
  };
  const end = (): void => {
    stop();
    done?.();
  };
  const timer = TimeMgr.Ins.callLater(TIMEOUT_SECONDS, end);
  spine.setCompleteListener(end);
  spine.restart(action);
  return stop;
}

/** Like `playOnce`, but shows the node only while the animation plays. */
export function showOnce(spine: GameSpine, action: string, done?: () => void): () => void {
  const { node } = spine;
  const hide = (): void => {
    node.active = false;
  };
  node.active = true;
  const stop = playOnce(spine, action, () => {
    hide();
    done?.();
  });
  return () => {
    stop();
    hide();
  };
}
