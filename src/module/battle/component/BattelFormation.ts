import { BaseItem } from "@/component/ui/item/BaseItem";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { BattelFormationData } from "../vos/BattelFormationData";

/** The members of a formation, each in its place. */
@RefClass
export default class BattelFormation extends BaseComponent<BattelFormationData> {
  /** Its children are the places, in order of position. */
  posNodesParent: Node | null = null;
  itemPrefab: Prefab | null = null;

  override setData(data: BattelFormationData): void {
    super.setData(data);
    this.posNodesParent?.children.forEach((place, i) => {
      const member = data.list.find(({ pos }) => pos === i + 1);
      let item = place.getComponentInChildren(BaseItem);
      if (!item && member) {
        const node = this.itemPrefab!.instantiate();
        place.addChild(node);
        item = node.getComponent(BaseItem)!;
      }
      if (!item) return;
      item.node.active = !!member;
      if (member) item.data = member;
    });
  }
}
