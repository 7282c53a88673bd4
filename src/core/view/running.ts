import { Stage } from "@/engine/Stage";
import { State } from "@/extension/basecore/state";
import { TimeMgr } from "@/extension/time/TimeMgr";

/** Seconds that a game needs to show its result after the end. */
const RESULT_SECONDS = 1.2;

/** A game, a puzzle or a fight. */
interface Game {
  isOn(): boolean;
  /** Whether it waits for the player, for example under an open window. */
  isStill(): boolean;
}

/** A delayed action, and the condition that delays it. */
interface DelayedAction {
  act(): void;
  isBusy(): boolean;
}

class Running {
  readonly games = new Set<Game>();
  delayed: DelayedAction[] = [];
}
const running = new State(() => new Running());

/** Registers a game or fight: while `isOn`, nothing opens over it by itself. Returns a function that ends this, for `undo`. */
export function registerGame(isOn: () => boolean = () => true, isStill = (): boolean => false): () => void {
  const { games } = running.value;
  const game = { isOn, isStill };
  games.add(game);
  return () => games.delete(game);
}

/** Whether the player is in a game, a puzzle or a fight. */
export const isGameRunning = (): boolean => [...running.value.games].some(({ isOn }) => isOn());

/** Whether such a game is moving. Over one that stands still, purchases and winnings may appear. */
export const isGameMoving = (): boolean => [...running.value.games].some(({ isOn, isStill }) => isOn() && !isStill());

/** Calls `act` at once, or after the running game has ended and shown its result. */
export function afterGame(act: () => void, isBusy = isGameRunning): void {
  if (!isBusy()) return act();
  const { delayed } = running.value;
  delayed.push({ act, isBusy });
  if (delayed.length === 1) runDelayed();
}

/** Runs the actions that nothing delays any more, after the result was shown. Repeats this until none is left. */
function runDelayed(): void {
  const ready = running.value.delayed.filter(({ isBusy }) => !isBusy());
  TimeMgr.Ins.callLater(RESULT_SECONDS, () => {
    for (const action of ready) {
      // The action before may have started something for which this one has to wait.
      if (action.isBusy()) continue;
      Stage.Ins.guard(() => action.act());
      running.value.delayed = running.value.delayed.filter((other) => other !== action);
    }
    if (running.value.delayed.length) runDelayed();
  });
}
