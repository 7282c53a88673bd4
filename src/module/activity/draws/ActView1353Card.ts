import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { stopTweens, tween } from "@/engine/Tween";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Card } from "@/rules/activity/cardFlip";

export interface Flower {
  key: number;
  /** Index of its board in the settings. */
  board: number;
  /** The card's face; undefined while it's face down. */
  card: Card | undefined;
  x: number;
  y: number;
}

const BACKS = ["bp", "hp"];
/** Colours of the best card's two lights. */
const LIGHTS = ["lan", "zi"];
/** Where cards are gathered. */
const HEAP = { x: 0, y: 0 };
const SECONDS = { move: 0.4, onHeap: 0.2 };

@RefClass
export class ActView1353Card extends bind(ListItemRenderComponent<Flower>, {
  bg_use: GameSprite, item_base: BaseItem, lbText: GameLabel, sp1: RoleSpine, sp2: RoleSpine, face: Node,
}) {
  override setData(flower: Flower): void {
    super.setData(flower);
    const { node } = this;
    stopTweens(node);
    Object.assign(node, { x: flower.x, y: flower.y, scaleX: 1 });
    this.show(flower.card);
  }

  private show(card: Card | undefined): void {
    const { bg_use, item_base, lbText, sp1, sp2, face } = this.ui;
    bg_use.source = `activity/new_ui/1353/auto/bxkh_img_${BACKS[this.data.board]}${card ? 2 : 1}`;
    face.active = !!card;
    item_base.data = GeneralConfig.entityOf(card?.rewards[0]);
    lbText.string = i18n`积分+${card?.score ?? 0}`;
    for (const [i, light] of [sp1, sp2].entries()) {
      light.node.active = !!card?.isTop;
      if (!card?.isTop) continue;
      const name = `ui_bxkh_${LIGHTS[this.data.board]}_0${i + 1}`;
      light.source = `activity/new_ui/1353/spine/ui_bxkh_lan_01/${name}`;
      light.playAction(name);
    }
  }

  /** Turns the card over; `half` is half of the seconds it takes. */
  flipCard(card: Card, done: () => void, half = 0.2): void {
    tween(this.node).to(half, { scaleX: 0 }).call(() => this.show(card)).to(half, { scaleX: 1 }).call(done).start();
  }

  /** Moves the card to the heap and back, then face down. */
  movefun(): void {
    const { x, y } = this.data;
    const { move, onHeap } = SECONDS;
    tween(this.node).delay(0.1).to(move, HEAP).call(() => this.show(undefined)).delay(onHeap).to(move, { x, y }).start();
  }

  override onDisable(): void {
    stopTweens(this.node);
  }
}
