import { type Container, RenderLayer } from "pixi.js";
import type { Node } from "../Node";
import { drawOrder } from "../Touch";

/** Container of a node and its subtree on the canvas. `view` is what the node itself draws. */
export interface NodeBox extends Container {
  view: Container | undefined;
}

/**
 * Draws like parts of a node's children one after another, as the renderer draws equal neighbours together. The order within each child
 * stays.
 */
export class Parts {
  /** They come after the node's children. */
  readonly layers: RenderLayer[] = [];

  constructor(private readonly box: NodeBox) {}

  sort(node: Node): void {
    this.clear();
    const places = new Map(node.partOrder!.map((name, i) => [name, i]));
    const placeOf = (name: string): number => {
      if (!places.has(name)) places.set(name, places.size);
      return places.get(name)!;
    };
    const put = (one: Node, place: number, whole = false): number => {
      const box = one.view as NodeBox;
      const closed = whole || one.clips || one.isRenderGroup || one.isPart || !!one.partOrder;
      const shown = closed ? box : box.view;
      // Nodes that only group others have no place of their own.
      if (shown && one.parent !== node) place = Math.max(place, placeOf(one.name));
      if (shown) this.layer(place).attach(shown);
      if (!closed) for (const child of drawOrder(one)) if (child.active) place = put(child, place);
      return place;
    };
    // A child raised above the others, as while it is dragged, stays whole.
    for (const child of drawOrder(node)) if (child.active) put(child, child.zIndex > 0 ? places.size : 0, child.zIndex > 0);
  }

  clear(): void {
    for (const layer of this.layers) layer.detachAll();
  }

  private layer(place: number): RenderLayer {
    while (this.layers.length <= place) {
      const layer = new RenderLayer();
      this.layers.push(layer);
      this.box.addChild(layer);
    }
    return this.layers[place]!;
  }
}
