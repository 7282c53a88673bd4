import type { TextDrawable } from "../components/Label";

/** Distance from what a scroll view shows within which texts are painted. */
const NEAR = 100;

/** Whether a text stands well outside the nearest area around it to which nodes are clipped, such as a scroll view's. */
export function isOutOfSight({ node, corner, block }: TextDrawable): boolean {
  // The text's area, measured from the anchor of each node on the way up.
  let left = corner.x;
  let top = corner.y;
  let { width, height } = block;
  for (let inner = node; inner.parent; inner = inner.parent) {
    const { x, y, scaleX, scaleY, angle, parent } = inner;
    // Such texts are few.
    if (angle || scaleX <= 0 || scaleY <= 0) return false;
    left = x + left * scaleX;
    top = y + top * scaleY;
    width *= scaleX;
    height *= scaleY;
    if (!parent.clips) continue;
    const { rect } = parent;
    const isBeside = left > rect.x + rect.width + NEAR || left + width < rect.x - NEAR;
    return isBeside || top < rect.y - NEAR || top - height > rect.y + rect.height + NEAR;
  }
  return false;
}
