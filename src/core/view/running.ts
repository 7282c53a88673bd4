import { State } from "@/extension/basecore/state";
import { TimeMgr } from "@/extension/time/TimeMgr";

/** Seconds in which the end of a game shows how it went. */
const AFTERMATH = 1.2;

class Running {
  /** Each tells whether its game, puzzle or fight goes on. */
  readonly all = new Set<() => boolean>();
  readonly waiting: (() => void)[] = [];
}
const running = new State(() => new Running());

/** Says that nothing may come over a screen by itself while `isOn`. Gives the way to end that, for `undo`. */
export function runs(isOn: () => boolean = () => true): () => void {
  const { all } = running.value;
  all.add(isOn);
  return () => void all.delete(isOn);
}

/** The player is in the midst of a game, a puzzle or a fight. */
export const isRunning = (): boolean => [...running.value.all].some((isOn) => isOn());

/** For all that comes wherever the player is: at once, or when what runs is over and its end has been seen. */
export function whenOver(act: () => void): void {
  if (!isRunning()) return act();
  if (running.value.waiting.push(act) === 1) look();
}

function look(): void {
  const { waiting } = running.value;
  const wasOver = !isRunning();
  TimeMgr.Ins.callLater(AFTERMATH, () => {
    if (!wasOver || isRunning()) return look();
    for (const act of waiting.splice(0)) act();
  });
}
