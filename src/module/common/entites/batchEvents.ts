import { State } from "@/extension/basecore/state";
import type { EventOf, IListener } from "@/extension/eventListener/Listener";

/** Events to raise at the end of `batchEvents`; undefined outside of it. */
const waiting = new State((): Map<IListener, Set<number>> | undefined => undefined);

/** Makes several changes at once. Events from `raiseOnce` are raised at the end, once each. */
export function batchEvents(change: () => void): void {
  if (waiting.value) return change();
  waiting.value = new Map();
  try {
    change();
  } finally {
    const news = waiting.value;
    waiting.value = undefined;
    for (const [source, events] of news ?? []) for (const event of events) source.dispatchEvent(event);
  }
}

/** Raises an event without data: at once, or at the end of `batchEvents`. */
export function raiseOnce<S extends IListener>(source: S, event: EventOf<S>): void {
  if (!waiting.value) return source.dispatchEvent(event);
  const events = waiting.value.get(source) ?? new Set();
  waiting.value.set(source, events.add(event));
}
