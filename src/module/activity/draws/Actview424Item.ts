import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";

export interface Bidder {
  /** None for the spirit. */
  avatar: number | undefined;
  /** The current speech. */
  tips: string;
  itemicon: string;
  costnum: number | undefined;
  /** Whether the bid is that of the previous round. */
  showline: boolean;
}

/** Somebody at the auction. */
@RefClass
export class Actview424Item extends bind(ListItemRenderComponent<Bidder>, {
  hero: HeroDynamicModel, spirit: Node, bubble: Node, lb_tips: GameLabel, price: Node, icon: GameSprite, lb_price: GameLabel, line: Node,
}) {
  private shownTips = "";

  override setData(bidder: Bidder): void {
    super.setData(bidder);
    const { hero, spirit, bubble, lb_tips, price, icon, lb_price, line } = this.ui;
    const { avatar, tips, itemicon, costnum, showline } = bidder;
    hero.node.active = avatar !== undefined;
    spirit.active = avatar === undefined;
    if (avatar !== undefined) hero.avatar = avatar;
    price.active = costnum !== undefined;
    icon.source = itemicon;
    lb_price.string = String(costnum ?? "");
    line.active = showline;
    bubble.active = !!tips;
    if (tips === this.shownTips) return;
    this.shownTips = tips;
    lb_tips.string = tips;
    stopTweens(bubble);
    Object.assign(bubble, { scaleX: 0, scaleY: 0 });
    if (tips) tween(bubble).to(0.2, { scaleX: 1, scaleY: 1 }).start();
  }

  override onDisable(): void {
    stopTweens(this.ui.bubble);
    this.shownTips = "";
  }
}
