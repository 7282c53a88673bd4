import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { FULL, type Land } from "@/rules/activity/snowman";

/** Returns the scale of a snowman. */
export const sizeOf = (level: number): number => 0.8 + 0.07 * level;

function bounce(node: Node): void {
  stopTweens(node);
  Object.assign(node, { scaleX: 1, scaleY: 1 });
  tween(node).to(0.1, { scaleX: 1.2, scaleY: 0.8 }).to(0.14, { scaleX: 0.92, scaleY: 1.12 }).to(0.12, { scaleX: 1, scaleY: 1 }).start();
}

/** A land's pile of snow. */
@RefClass
export class SnowManPileComp extends bind(BaseComponent<{ snow: number; isAlone: boolean }>, { heap: Node, amount: commonProgressBar }) {
  override setData(data: { snow: number; isAlone: boolean }): void {
    super.setData(data);
    this.refresh();
  }

  refresh(): void {
    const { snow, isAlone } = this.data;
    // Centred until a snowman stands there.
    Object.assign(this.ui.heap, { active: snow > 0, x: isAlone ? -60 : 0, scale: 0.5 + (0.5 * snow) / FULL });
    Object.assign(this.ui.amount, { maxValue: FULL, curValue: snow });
  }
}

/** A land with its snowman. */
@RefClass
export class SnowManComp extends bind(ListItemRenderComponent<Land>, {
  figure: Node, img_float: Node, gp_spine: RoleSpine, lb_level: GameLabel, pile: SnowManPileComp, tips: Node,
}) {
  private shownLand: Land | undefined;

  override setData(land: Land): void {
    const previous = this.shownLand;
    this.shownLand = land;
    super.setData(land);
    this.refresh();
    if (previous?.id !== land.id) return;
    if (land.level !== previous.level) this.grow();
    else if (land.snow > previous.snow) bounce(this.ui.pile.node);
  }

  refresh(): void {
    const { img_float, lb_level, pile, tips } = this.ui;
    const { snow, level } = this.data;
    img_float.active = level > 0;
    img_float.scale = sizeOf(level);
    lb_level.string = level ? i18n`${level}级` : "";
    pile.data = { snow, isAlone: !level };
    tips.active = snow >= FULL;
  }

  /** Plays a change of level: the snowman has grown, or was given away. That has a second light. */
  grow(): void {
    const { gp_spine, figure } = this.ui;
    const hide = (): void => {
      gp_spine.node.active = false;
    };
    gp_spine.node.active = true;
    gp_spine.playOnceAction("ui_xuechang_2", () => {
      if (this.data.level) hide();
      else gp_spine.playOnceAction("ui_xuechang_6", hide, false);
    }, false);
    bounce(figure);
  }
}
