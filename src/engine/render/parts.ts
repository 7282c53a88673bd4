import { type Container, RenderLayer } from "pixi.js";
import type { Node } from "../Node";
import { drawOrder } from "../nodesAt";

/** Container of a node and its subtree on the canvas. `view` is what the node itself draws. */
export interface NodeBox extends Container {
  view: Container | undefined;
}

/**
 * Draws a node's children part by part: first the frames of all, then all icons. The renderer draws such equal neighbours together. The
 * order within each child stays.
 */
export class Parts {
  /** They come after the node's children. */
  readonly layers: RenderLayer[] = [];

  constructor(private readonly box: NodeBox) {}

  sort(node: Node): void {
    this.clear();
    const layerByName = new Map(node.partOrder!.map((name, i) => [name, i]));
    const layerOf = (name: string): number => {
      if (!layerByName.has(name)) layerByName.set(name, layerByName.size);
      return layerByName.get(name)!;
    };
    /** Puts a part and those within it on layers, from `layer` on. Returns the layer of the last one. */
    const putOnLayers = (part: Node, layer: number): number => {
      const box = part.view as NodeBox;
      const isWhole = part.clips || part.isRenderGroup || part.isPart || !!part.partOrder;
      const drawing = isWhole ? box : box.view;
      // Nodes that only group others have no layer of their own.
      if (drawing && part.parent !== node) layer = Math.max(layer, layerOf(part.name));
      if (drawing) this.layer(layer).attach(drawing);
      if (isWhole) return layer;
      for (const child of drawOrder(part)) if (child.active) layer = putOnLayers(child, layer);
      return layer;
    };
    for (const child of drawOrder(node)) {
      if (!child.active) continue;
      // A child raised above the others, as while it is dragged, stays whole.
      if (child.zIndex > 0) this.layer(layerByName.size).attach(child.view as NodeBox);
      else putOnLayers(child, 0);
    }
  }

  clear(): void {
    for (const layer of this.layers) layer.detachAll();
  }

  private layer(index: number): RenderLayer {
    while (this.layers.length <= index) {
      const layer = new RenderLayer();
      this.layers.push(layer);
      this.box.addChild(layer);
    }
    return this.layers[index]!;
  }
}
