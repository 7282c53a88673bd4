import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";

const SHOWN_SECONDS = 3;

/** Shown after the player has caught a pet. */
@RefClass
export class FriendPetArrestSuccPanel extends bind(BasePanel, { light: GameSpine, pet: GameSpine, banner: Node }) {
  override skinName = "friendPet/prefabs/friendPetArrestSuccPanel";

  override updateView(): void {
    const { light, pet, banner } = this.ui;
    light.repeat("success");
    pet.repeat("shengli");
    banner.scale = 0.2;
    tween(banner).to(0.25, { scale: 1.2 }).to(0.12, { scale: 1 }).start();
    this.after(SHOWN_SECONDS, () => this.close());
  }

  override onClose(): void {
    stopTweens(this.ui.banner);
  }
}
