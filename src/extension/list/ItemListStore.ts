import { copy } from "@/engine/copy";
import type { Node } from "@/engine/Node";
import { Listener } from "../eventListener/Listener";
import type { BaseItemRender } from "./BaseItemRender";

export enum ItemListStoreEvent {
  /** A new renderer has its root. */
  itemRootInitDone = 0,
}

/**
 * The renderers of a list by the entry that they show. Each pass begins with `markAllUnuse` and ends with
 * `recycleUnuse`, which frees those that nobody asked for in between.
 */
export class ItemListStore<R extends BaseItemRender = BaseItemRender> extends Listener {
  readonly usedStroe = new Map<number, R>();
  private readonly cache: R[] = [];
  private readonly marks = new Set<number>();
  private maxPerPass = Infinity;
  private created = 0;

  /** New renderers get a copy of the template as their root. */
  constructor(
    private readonly renderClass: new () => R,
    private readonly template?: Node,
  ) {
    super();
  }

  /** How many renderers a pass may create. */
  set oneFrameCreatedCount(count: number) {
    this.maxPerPass = Math.max(count, 1);
  }

  /** Whether `getFromPool` has a free renderer, or may still create one. */
  get canGetFromPool(): boolean {
    return this.cache.length > 0 || this.created < this.maxPerPass;
  }

  markAllUnuse(): void {
    this.marks.clear();
    this.created = 0;
  }

  getById(index: number): R | undefined {
    const renderer = this.usedStroe.get(index);
    if (renderer) this.marks.add(index);
    return renderer;
  }

  getFromPool(index: number): R {
    const renderer = this.usedStroe.get(index) ?? this.cache.pop() ?? this.create();
    this.usedStroe.set(index, renderer);
    this.marks.add(index);
    return renderer;
  }

  /** Frees the unmarked renderers. Their nodes stay in the list, far outside any view. */
  recycleUnuse(): void {
    for (const [index, renderer] of this.usedStroe) {
      if (this.marks.has(index)) continue;
      this.usedStroe.delete(index);
      this.cache.push(renderer);
      renderer.x = Number.MAX_VALUE;
      renderer.index = -1;
    }
  }

  private create(): R {
    this.created++;
    const renderer = new this.renderClass();
    if (this.template) {
      renderer.init(copy(this.template));
      this.dispatchEvent(ItemListStoreEvent.itemRootInitDone, renderer);
    }
    return renderer;
  }
}
