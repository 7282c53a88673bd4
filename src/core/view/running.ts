import { Stage } from "@/engine/Stage";
import { State } from "@/extension/basecore/state";
import { TimeMgr } from "@/extension/time/TimeMgr";

/** Seconds in which the end of a game shows how it went. */
const AFTERMATH = 1.2;

/** A game, a puzzle or a fight. */
interface Run {
  isOn(): boolean;
  /** It waits for the player, as under a window that he has opened. */
  isStill(): boolean;
}

/** What is to come, and what holds it back. */
interface Late {
  act(): void;
  isBusy(): boolean;
}

class Running {
  readonly all = new Set<Run>();
  waiting: Late[] = [];
}
const running = new State(() => new Running());

/** Says that nothing may come over a screen by itself while `isOn`. Gives the way to end that, for `undo`. */
export function runs(isOn: () => boolean = () => true, isStill = (): boolean => false): () => void {
  const { all } = running.value;
  const run = { isOn, isStill };
  all.add(run);
  return () => void all.delete(run);
}

/** The player is in the midst of a game, a puzzle or a fight. */
export const isRunning = (): boolean => [...running.value.all].some(({ isOn }) => isOn());

/** The same, but a game that stands still doesn't count: only what the player has bought or won may come over that. */
export const isMoving = (): boolean => [...running.value.all].some(({ isOn, isStill }) => isOn() && !isStill());

/** For all that comes wherever the player is: at once, or when what runs is over and its end has been seen. */
export function whenOver(act: () => void, isBusy = isRunning): void {
  if (!isBusy()) return act();
  if (running.value.waiting.push({ act, isBusy }) === 1) look();
}

function look(): void {
  const free = running.value.waiting.filter(({ isBusy }) => !isBusy());
  TimeMgr.Ins.callLater(AFTERMATH, () => {
    // One may bring something that the next has to wait for.
    for (const one of free) {
      if (one.isBusy()) continue;
      Stage.Ins.guard(() => one.act());
      running.value.waiting = running.value.waiting.filter((other) => other !== one);
    }
    if (running.value.waiting.length) look();
  });
}
