import { State } from "@/extension/basecore/state";
import { SpriteFrame, Texture } from "./assets";
import type { Rect } from "./geometry";
import type { Node } from "./Node";

/** Draws a node with all below it into a texture: what stands in `area`, measured from the node's anchor. */
export type Capture = (node: Node, area: Rect, into: Texture) => void;

const current = new State<Capture>(() => () => {});

/** The renderer that captures; without one pictures have their size and stay empty. */
export const useCapture = (port: Capture): void => void (current.value = port);

/** A picture of a node with all below it, as it stands; `again` takes that of an earlier capture of the same size. */
export function capture(node: Node, area: Rect = node.rect, again?: SpriteFrame): SpriteFrame {
  const frame = again ?? new SpriteFrame(new Texture("", area.width, area.height));
  current.value(node, area, frame.texture);
  return frame;
}
