import { State } from "@/extension/basecore/state";
import type { EventOf, IListener } from "@/extension/eventListener/Listener";

/** What waits to be raised, while several changes are made together. */
const waiting = new State((): Map<IListener, Set<number>> | undefined => undefined);

/** Makes changes that are news once: what `raiseOnce` raises meanwhile comes at the end. */
export function together(change: () => void): void {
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

/** Raises an event that carries nothing: at once, or with all that changes together. */
export function raiseOnce<S extends IListener>(source: S, event: EventOf<S>): void {
  if (!waiting.value) return source.dispatchEvent(event);
  const events = waiting.value.get(source) ?? new Set();
  waiting.value.set(source, events.add(event));
}
