import type { EventHandler, IListener } from "../eventListener/Listener";

type NodeHandler = (...args: never[]) => void;
/** What emits events by name, as nodes do. */
interface IEmitter {
  on(type: string, handler: NodeHandler, owner: object): void;
  off(type: string, handler: NodeHandler, owner: object): void;
}

/** Who raises an event of that kind, and what hears of it: events are numbers, those of nodes texts. */
export type SourceOf<E> = E extends number ? IListener : IEmitter;
export type HandlerOf<E> = E extends number ? EventHandler : NodeHandler;

/** Remembers how to undo what was bound, so that every listener goes the way it came. */
export class Undo {
  private steps: (() => void)[] = [];

  add(step: () => void): void {
    this.steps.push(step);
  }

  listen<E extends number | string>(owner: object, source: SourceOf<E>, event: E, handler: HandlerOf<E>): void {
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
