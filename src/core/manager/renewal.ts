import { State } from "@/extension/basecore/state";
import { type Asked, Outcome } from "@/extension/socket/Asked";

/** Who hears of it when all has come that is asked for after a reconnect. */
export const renewalHearers = new State(() => new Set<() => void>());

/** Does something each time that this has happened. Gives the way to end that: `this.undo(onRenewed(…))`. */
export function onRenewed(act: () => void): () => void {
  const hearers = renewalHearers.value.add(act);
  return () => void hearers.delete(act);
}

/** The same for the next time only. */
export function onceRenewed(act: () => void): void {
  const stop = onRenewed(() => {
    stop();
    act();
  });
}

/** Asks for what only shows something, and again if the link breaks before the answer: what waits for that would stay empty. */
export function untilAnswered(ask: () => Asked | undefined): void {
  ask()?.ended((outcome) => outcome === Outcome.Lost && onceRenewed(() => untilAnswered(ask)));
}
