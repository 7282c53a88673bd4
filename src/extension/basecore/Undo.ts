import type { EventHandler, EventOf, IListener } from "../eventListener/Listener";

type NodeHandler = (...args: never[]) => void;
/** Emits events by name, as nodes do. */
interface IEmitter {
  on(type: string, handler: NodeHandler, owner: object): void;
  off(type: string, handler: NodeHandler, owner: object): void;
}

export type Source = IListener | IEmitter;
/** The events of a source: numbers, or names with nodes. */
export type EventIn<S extends Source> = S extends IListener ? EventOf<S> : string;
export type HandlerOf<S extends Source, E> = S extends IListener ? (event: E, args: S["events"][E & EventOf<S>]) => void : NodeHandler;

/** Collects steps that undo something, such as adding a listener, and runs them in reverse order. */
export class Undo {
  private steps: (() => void)[] = [];

  add(step: () => void): void {
    this.steps.push(step);
  }

  /** Adds a handler for one event or several, and the step that removes it. */
  listen<S extends Source, E extends EventIn<S>>(owner: object, source: S, events: E | readonly E[], handler: HandlerOf<S, E>): void {
    for (const event of [events].flat() as E[]) this.listenToOne(owner, source, event, handler);
  }

  private listenToOne<S extends Source, E extends EventIn<S>>(owner: object, source: S, event: E, handler: HandlerOf<S, E>): void {
    if (typeof event === "number") {
      const listener = source as IListener;
      listener.addListener(event, handler as EventHandler, owner);
      this.add(() => listener.removeListener(event, handler as EventHandler, owner));
    } else {
      const node = source as IEmitter;
      node.on(event, handler as NodeHandler, owner);
      this.add(() => node.off(event, handler as NodeHandler, owner));
    }
  }

  run(): void {
    for (const step of this.steps.splice(0).reverse()) step();
  }
}

/** A list that reports taps on its items. `addPickListener` returns the step that ends it. */
export interface PickableList {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  addPickListener(act: (entry: any, index: number) => void): () => void;
}
