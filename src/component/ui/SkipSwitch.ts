import { isSkipped, saveSkipped } from "@/core/userCache/skipChoice";
import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

/** Switch that skips an animation. The choice is saved under the name given as data, which the reward pop-up's `toggleTag` shares. */
@RefClass
export class SkipSwitch extends BaseComponent<string | undefined> {
  override onEnable(): void {
    this.setData(this.data);
    this.listen(this.node, TOGGLE, () => {
      if (this.data) saveSkipped(this.data, this.isOn);
    });
  }

  override setData(name: string | undefined): void {
    super.setData(name);
    this.getComponent(Toggle)!.isChecked = isSkipped(name);
  }

  get isOn(): boolean {
    return this.getComponent(Toggle)!.isChecked;
  }
}
