import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";

interface Operation {
  text: string;
  isLast: boolean;
  onTap(): void;
}

/** Button of the menu for a member. */
@RefClass
export class GuildOperationItem extends bind(BaseComponent<Operation>, { caption: GameLabel, arrow_img: Node }) {
  override onEnable(): void {
    this.onPress(this, () => this.data.onTap());
  }

  override setData(operation: Operation): void {
    super.setData(operation);
    this.ui.caption.string = operation.text;
    this.ui.arrow_img.active = operation.isLast;
  }
}
