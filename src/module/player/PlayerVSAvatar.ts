import { PlayerHead } from "@/component/ui/item/PlayerHead";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { type CardTerms, showPlayer } from "./showPlayer";

/** A player's card on screens where two stand face to face. A tap opens their profile. */
@RefClass
export class PlayerVSAvatar extends bind(BaseComponent<BaseInfo_GameDef_S2C>, {
  head: PlayerHead,
  lb_name: GameLabel,
  lb_fightcap: GameLabel,
}) {
  /** Actions blocked on the player's card. */
  terms: CardTerms = {};
  private mirrored = false;

  /** Mirrors the card for the right side. */
  get isRight(): boolean {
    return this.mirrored;
  }

  set isRight(value: boolean) {
    if (this.mirrored === value) return;
    this.mirrored = value;
    for (const node of this.node.children) {
      node.x = -node.x;
      node.anchorX = 1 - node.anchorX;
    }
    this.ui.lb_name.align = value ? "right" : "left";
  }

  override onEnable(): void {
    const button = this.getComponent(GameButton);
    if (button) this.onPress(button, () => showPlayer(this.data.playerId ?? 0, this.terms));
  }

  override setData(player: BaseInfo_GameDef_S2C): void {
    super.setData(player);
    const { name = "", fightCap = 0 } = player;
    const { head, lb_name, lb_fightcap } = this.ui;
    head.data = player;
    lb_name.string = name;
    lb_fightcap.string = NumberFormatUtils.formatNumStyle1(fightCap);
  }
}
