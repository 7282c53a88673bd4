import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

/** An effect that stands as a prefab; `done` hears of its end. */
@RefClass
export abstract class PrefabEffectBase<Data = unknown> extends BaseComponent<Data> {
  abstract playEffect(data: Data, done: () => void): void;
}
