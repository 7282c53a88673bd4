import { UIMgr } from "@/core/manager/UIMgr";
import type { BasePanel } from "@/core/view/BasePanel";
import { type Node, NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";

/** Has taps between a list's entries close the panel, as taps beside it do. Returns a function that stops this. */
export function closeAround(list: Node, panel: BasePanel): () => void {
  const onTap = ({ target, holder }: TouchEvent): void => {
    if (target === list && !holder && panel.isClickMaskerToClose) UIMgr.Ins.dismiss(panel);
  };
  list.on(NodeEvent.TouchEnd, onTap);
  return () => list.off(NodeEvent.TouchEnd, onTap);
}
