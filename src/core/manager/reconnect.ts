import { State } from "@/extension/basecore/state";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";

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

/**
 * Sends a request for something to show. Repeats it if the connection is lost before the answer, as the screen would stay empty. A
 * connection that breaks unnoticed lets requests time out at first.
 */
export function untilAnswered(send: () => SentRequest | undefined): void {
  send()?.whenEnded((outcome) => {
    if (outcome === Outcome.Lost || outcome === Outcome.Timeout) onceReconnected(() => untilAnswered(send));
  });
}
