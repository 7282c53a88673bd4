import { State } from "@/extension/basecore/state";
import { SpriteFrame, Texture } from "./assets";
import type { Rect } from "./geometry";
import type { Node } from "./Node";

/** Draws a node and its subtree into a texture. `area` is measured from the node's anchor. */
export type Capture = (node: Node, area: Rect, into: Texture) => void;

const renderInto = new State<Capture>(() => () => {});

/** Sets the renderer's function that captures. Without it, captured pictures stay empty. */
export function useCapture(render: Capture): void {
  renderInto.value = render;
}

/** Returns a picture of a node and its subtree. Draws over `previous`, an earlier capture of the same size, if given. */
export function capture(node: Node, area: Rect = node.rect, previous?: SpriteFrame): SpriteFrame {
  const frame = previous ?? new SpriteFrame(new Texture("", area.width, area.height));
  renderInto.value(node, area, frame.texture);
  return frame;
}
