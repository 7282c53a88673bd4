import { State } from "@/extension/basecore/state";
import type { EventOf, IListener } from "@/extension/eventListener/Listener";

/** Events to raise at the end of `batchEvents`, by their source; undefined outside of it. */
const waitingEvents = new State((): Map<IListener, Set<number>> | undefined => undefined);

/** Makes several changes at once. Events from `raiseOnce` are raised at the end, once each. */
export function batchEvents(change: () => void): void {
  if (waitingEvents.value) return change();
  waitingEvents.value = new Map();
  try {
    change();
  } finally {
    const eventsBySource = waitingEvents.value;
    waitingEvents.value = undefined;
    for (const [source, events] of eventsBySource ?? []) {
      for (const event of events) source.dispatchEvent(event);
    }
  }
}

/** Raises an event without data: at once, or at the end of `batchEvents`. */
export function raiseOnce<S extends IListener>(source: S, event: EventOf<S>): void {
  if (!waitingEvents.value) return source.dispatchEvent(event);
  const events = waitingEvents.value.get(source) ?? new Set();
  waitingEvents.value.set(source, events.add(event));
}
