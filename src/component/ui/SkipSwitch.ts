import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

/** Spares the player a show. The choice is kept under the name that it's given, which the reward pop-up's `toggleTag` shares. */
@RefClass
export class SkipSwitch extends BaseComponent<string | undefined> {
  override onEnable(): void {
    this.setData(this.data);
    this.listen(this.node, TOGGLE, () => this.data && UserCacheMgr.Ins.saveData(this.data, [this.isOn]));
  }

  override setData(name: string | undefined): void {
    super.setData(name);
    this.getComponent(Toggle)!.isChecked = !!name && !!UserCacheMgr.Ins.getData<boolean[]>(name)?.[0];
  }

  get isOn(): boolean {
    return this.getComponent(Toggle)!.isChecked;
  }
}
