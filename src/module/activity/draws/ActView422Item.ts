import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { Egg } from "@/rules/activity/eggs";

interface Shell {
  kind: Egg;
  isSmashed: boolean;
}

/** An egg on its stand. */
@RefClass
export class ActView422Item extends bind(ListItemRenderComponent<Shell>, { itemSp: GameSprite, lightSpine: GameSpine, jinEggSpine: Node }) {
  override setData(egg: Shell): void {
    super.setData(egg);
    const { itemSp, lightSpine, jinEggSpine } = this.ui;
    const isGolden = egg.kind === Egg.Golden;
    this.getComponent(GameButton)!.enabled = !egg.isSmashed;
    itemSp.node.active = true;
    itemSp.source = `activity/new_ui/422/auto/hdyx_img_${isGolden ? "jin" : "yin"}dan${egg.isSmashed ? 2 : 1}`;
    lightSpine.node.active = false;
    jinEggSpine.active = isGolden && !egg.isSmashed;
  }

  smash(): void {
    const { itemSp, lightSpine, jinEggSpine } = this.ui;
    itemSp.node.active = jinEggSpine.active = false;
    lightSpine.node.active = true;
    lightSpine.restart(this.data.kind === Egg.Golden ? "ui_yd_jin" : "ui_yd_lan");
  }
}
