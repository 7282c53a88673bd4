import { chores } from "./calendar";
import { powerOf } from "./hero/heroes";
import type { World } from "./World";

const MILLISECONDS = { turn: 5, pause: 10_000 };

/** Computes what players may soon request. */
export function* backgroundSteps(world: World): Generator<unknown> {
  for (const player of world.players) yield powerOf(player);
  for (const chore of chores) yield* chore(world);
}

/** Runs these steps in the background. Returns a function that stops it. */
export function workAhead(world: World): () => void {
  let steps = backgroundSteps(world);
  let timer: NodeJS.Timeout;
  const goOn = (): void => {
    const end = performance.now() + MILLISECONDS.turn;
    let isDone = true;
    world.run(() => {
      do isDone = !!steps.next().done;
      while (!isDone && performance.now() < end);
    });
    world.save();
    if (isDone) steps = backgroundSteps(world);
    timer = setTimeout(goOn, isDone ? MILLISECONDS.pause : 1).unref();
  };
  goOn();
  return () => clearTimeout(timer);
}
