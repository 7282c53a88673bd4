import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import type { Triple } from "@/config/table";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import { TRIES } from "@/rules/activity/games";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";

interface Tries {
  captions: readonly [once: string, ten: string];
  costs: readonly [once: readonly Triple[], ten: readonly Triple[]];
  /** The player tries so often, and can pay for it. */
  go(num: number): void;
}

/** Buttons to draw, throw or strike once and ten times; beside them `toggle_skip` spares the player the show (`activity/prefabs/tries`). */
@RefClass
export class TriesBar extends bind(BaseComponent<Tries>, {
  use_one_btn: ColorCostBtnComponent, use_ten_btn: ColorCostBtnComponent,
}) {
  override onEnable(): void {
    for (const [i, button] of this.buttons.entries()) {
      this.onPress(button, () => EntityDataLoader.Ins.checkEnough(this.data.costs[i]!, true) && this.data.go(TRIES[i]!));
    }
  }

  override setData(data: Tries): void {
    super.setData(data);
    for (const [i, button] of this.buttons.entries()) {
      button.string = data.captions[i]!;
      button.cost = data.costs[i]!;
    }
  }

  private get buttons(): ColorCostBtnComponent[] {
    return [this.ui.use_one_btn, this.ui.use_ten_btn];
  }
}
