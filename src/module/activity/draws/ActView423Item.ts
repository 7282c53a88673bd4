import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { Lantern } from "@/rules/lanterns";

const PICTURES = { [Lantern.Dark]: 2, [Lantern.Lit]: 1, [Lantern.Blocked]: 3 };

/** A lantern, which swings as it changes. */
@RefClass
export class ActView423Item extends bind(ListItemRenderComponent<Lantern>, { itemSp: GameSprite, itemSpine: Node }) {
  private shown: Lantern | undefined;

  override setData(lantern: Lantern): void {
    super.setData(lantern);
    const { itemSp, itemSpine } = this.ui;
    itemSp.source = `activity/new_ui/423/auto/yxdh_img_dl${PICTURES[lantern]}`;
    itemSpine.active = lantern === Lantern.Lit;
    const isNew = this.shown !== undefined && this.shown !== lantern;
    this.shown = lantern;
    if (!isNew) return;
    const swing = tween(itemSp.node);
    stopTweens(itemSp.node);
    for (const angle of [12, -9, 5, 0]) swing.to(0.08, { angle });
    swing.start();
  }

  override onDisable(): void {
    this.shown = undefined;
    stopTweens(this.ui.itemSp.node);
    this.ui.itemSp.node.angle = 0;
  }
}
