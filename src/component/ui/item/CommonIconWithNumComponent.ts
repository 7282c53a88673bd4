import { RefClass } from "@/extension/basecore/ClassUtils";
import { EntityActionType } from "@/module/common/entites/EntityActionType";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { SimpleItem } from "./SimpleItem";

/** An icon with its count. A tap opens the details. */
@RefClass
export class CommonIconWithNumComponent extends SimpleItem {
  touchEnable = true;

  override onEnable(): void {
    const showDetails = (): void => {
      const loader = this.data && EntityDataLoader.Ins.getDataLoader(this.data);
      if (this.touchEnable) loader?.showDetails(EntityActionType.Detial, this.node.worldRect);
    };
    this.onPress(this, showDetails);
  }
}
