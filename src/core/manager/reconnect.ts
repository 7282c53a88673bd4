import { port } from "@/extension/basecore/port";
import { State } from "@/extension/basecore/state";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";

/** Sends the server a message that changes nothing. */
export const ping = port((): SentRequest => {
  throw new Error("the game's messages are not loaded yet");
});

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
 * Calls back once a request's outcome is certain, and tells whether it was lost with the connection. After a timeout it sends a ping: a
 * late reply comes before the ping's, or never.
 */
export function whenOutcomeKnown(request: SentRequest, callback: (isLost: boolean) => void): void {
  request.whenEnded((outcome) => {
    if (outcome === Outcome.Timeout) whenOutcomeKnown(ping(), callback);
    else if (outcome === Outcome.Lost) onceReconnected(() => callback(true));
    else callback(false);
  });
}
