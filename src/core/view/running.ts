import { Stage } from "@/engine/Stage";
import { State } from "@/extension/basecore/state";
import { TimeMgr } from "@/extension/time/TimeMgr";

/** Seconds that a game needs to show its result after the end. */
const AFTERMATH = 1.2;

/** A game, a puzzle or a fight. */
interface Run {
  isOn(): boolean;
  /** Whether it waits for the player, for example under an open window. */
  isStill(): boolean;
}

/** A delayed action, and the condition that delays it. */
interface Late {
  act(): void;
  isBusy(): boolean;
}

class Running {
  readonly all = new Set<Run>();
  waiting: Late[] = [];
}
const running = new State(() => new Running());

/** Registers a game or fight: while `isOn`, nothing opens over it by itself. Returns a function that ends this, for `undo`. */
export function registerGame(isOn: () => boolean = () => true, isStill = (): boolean => false): () => void {
  const { all } = running.value;
  const run = { isOn, isStill };
  all.add(run);
  return () => void all.delete(run);
}

/** Whether the player is in a game, a puzzle or a fight. */
export const isGameRunning = (): boolean => [...running.value.all].some(({ isOn }) => isOn());

/** Whether such a game is moving. Over one that stands still, purchases and winnings may appear. */
export const isGameMoving = (): boolean => [...running.value.all].some(({ isOn, isStill }) => isOn() && !isStill());

/** Calls `act` at once, or after the running game has ended and shown its result. */
export function afterGame(act: () => void, isBusy = isGameRunning): void {
  if (!isBusy()) return act();
  if (running.value.waiting.push({ act, isBusy }) === 1) checkWaiting();
}

function checkWaiting(): void {
  const free = running.value.waiting.filter(({ isBusy }) => !isBusy());
  TimeMgr.Ins.callLater(AFTERMATH, () => {
    // An action may start something for which the next one has to wait.
    for (const one of free) {
      if (one.isBusy()) continue;
      Stage.Ins.guard(() => one.act());
      running.value.waiting = running.value.waiting.filter((other) => other !== one);
    }
    if (running.value.waiting.length) checkWaiting();
  });
}
