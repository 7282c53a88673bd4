import type { EventHandler, EventOf, IListener } from "../eventListener/Listener";

type NodeHandler = (...args: never[]) => void;
/** What emits events by name, as nodes do. */
interface IEmitter {
  on(type: string, handler: NodeHandler, owner: object): void;
  off(type: string, handler: NodeHandler, owner: object): void;
}

export type Source = IListener | IEmitter;
/** What a source can raise, and what hears of it: events are numbers, those of nodes texts. */
export type EventIn<S extends Source> = S extends IListener ? EventOf<S> : string;
export type HandlerOf<S extends Source, E> = S extends IListener ? (event: E, args: S["events"][E & EventOf<S>]) => void : NodeHandler;

/** Remembers how to undo what was bound, so that every listener goes the way it came. */
export class Undo {
  private steps: (() => void)[] = [];

  add(step: () => void): void {
    this.steps.push(step);
  }

  listen<S extends Source, E extends EventIn<S>>(owner: object, source: S, events: E | readonly E[], handler: HandlerOf<S, E>): void {
    for (const event of [events].flat() as E[]) this.hear(owner, source, event, handler);
  }

  private hear<S extends Source, E extends EventIn<S>>(owner: object, source: S, event: E, handler: HandlerOf<S, E>): void {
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

/** A list whose items can be picked. */
export interface Picked {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  hearPicks(act: (entry: any, index: number) => void): () => void;
}
