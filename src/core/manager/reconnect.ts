import { State } from "@/extension/basecore/state";

/** Called when all data requested after a reconnect have arrived. */
export const reconnectListeners = new State(() => new Set<() => void>());

/** Calls `act` after each reconnect, once all data have arrived. Returns a function that stops this: `this.undo(onReconnected(…))`. */
export function onReconnected(act: () => void): () => void {
  const listeners = reconnectListeners.value.add(act);
  return () => listeners.delete(act);
}

/** Calls `act` after the next reconnect only. */
export function onceReconnected(act: () => void): void {
  const stop = onReconnected(() => {
    stop();
    act();
  });
}
