import { UIMgr } from "@/core/manager/UIMgr";
import { freePlace } from "@/core/view/freePlace";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { UIEventType } from "@/extension/view/ViewEnums";

/** Base class of effects in prefabs. They are placed where they hide little, and call `done` at the end. */
@RefClass
export abstract class PrefabEffectBase<Data = unknown> extends BaseComponent<Data> {
  abstract playEffect(data: Data, done: () => void): void;

  override onEnable(): void {
    // Another screen may have opened beneath it.
    this.listen(UIMgr.Ins, UIEventType.OpenAnimationDone, this.place);
  }

  protected place(): void {
    Object.assign(this.node, freePlace(this.node));
  }
}
