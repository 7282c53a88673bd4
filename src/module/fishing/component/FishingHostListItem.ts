import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";

export interface FishingChoice {
  text: string;
  color?: number;
  isChosen: boolean;
  choose(): void;
}

/** Row of a drop-down list. */
@RefClass
export class FishingHostListItem extends bind(BaseComponent<FishingChoice>, { chosen: Node, lb_choice: GameLabel }) {
  override onEnable(): void {
    this.onPress(this, () => this.data.choose());
  }

  override setData(choice: FishingChoice): void {
    super.setData(choice);
    this.ui.chosen.active = choice.isChosen;
    this.ui.lb_choice.string = choice.text;
    this.ui.lb_choice.node.color = choice.color ?? 0xffffff;
  }
}
