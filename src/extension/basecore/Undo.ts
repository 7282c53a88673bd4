import type { EventHandler, IListener } from "../eventListener/Listener";

/** Remembers how to undo what was bound, so that every listener goes the way it came. */
export class Undo {
  private steps: (() => void)[] = [];

  add(step: () => void): void {
    this.steps.push(step);
  }

  listen(owner: object, source: IListener, event: number, handler: EventHandler): void {
    source.addListener(event, handler, owner);
    this.add(() => source.removeListener(event, handler, owner));
  }

  run(): void {
    for (const step of this.steps.splice(0).reverse()) step();
  }
}
