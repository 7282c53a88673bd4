import { State } from "@/extension/basecore/state";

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
