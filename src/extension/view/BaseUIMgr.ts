import { Widget } from "@/engine/components/Widget";
import { Node } from "@/engine/Node";
import { BaseProfiler } from "../profiler/BaseProfiler";
import { UILayerType } from "./ViewEnums";

/** From the back to the front. */
export const LAYERS = Object.values(UILayerType).filter((layer): layer is UILayerType => typeof layer === "number");

/** Base class of the screen manager: holds one node per layer, under one root. */
export abstract class BaseUIMgr extends BaseProfiler {
  /** In design units. */
  canvasSize = { x: 0, y: 0 };
  private prefabRoot = "";
  private readonly layers = new Map<UILayerType, Node>();

  init(root: Node, prefabRoot: string, width: number, height: number): void {
    this.prefabRoot = prefabRoot;
    this.canvasSize = { x: width, y: height };
    for (const layer of LAYERS) {
      const node = new Node(UILayerType[layer]);
      fillParent(node);
      root.addChild(node);
      this.layers.set(layer, node);
    }
  }

  dispose(): void {
    for (const layer of this.layers.values()) layer.destroy();
    this.layers.clear();
  }

  getLayer(layer: UILayerType): Node {
    return this.layers.get(layer)!;
  }

  getResPath(name: string): string {
    return this.prefabRoot + name;
  }

  /** Called when the set of open views has changed. */
  onViewStackUpdate(): void {}
}

/** Stretches a node over its parent. */
export function fillParent(node: Node): Widget {
  const widget = Object.assign(new Widget(), { left: 0, right: 0, top: 0, bottom: 0 });
  node.attach(widget);
  return widget;
}
