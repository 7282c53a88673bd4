import { State } from "@/extension/basecore/state";
import { SpriteFrame, Texture } from "./assets";
import type { Rect } from "./geometry";
import type { Node } from "./Node";

/** Draws a node and its subtree into a texture. `area` is measured from the node's anchor. */
export type Capture = (node: Node, area: Rect, into: Texture) => void;

const current = new State<Capture>(() => () => {});

/** Sets the renderer's function that captures. Without it, captured pictures stay empty. */
export const useCapture = (port: Capture): void => void (current.value = port);

/** Returns a picture of a node and its subtree. `again` reuses that of an earlier capture of the same size. */
export function capture(node: Node, area: Rect = node.rect, again?: SpriteFrame): SpriteFrame {
  const frame = again ?? new SpriteFrame(new Texture("", area.width, area.height));
  current.value(node, area, frame.texture);
  return frame;
}
