import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSprite } from "@/extension/game/GameSprite";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";

export interface Place {
  at: Point;
  /** Offset from the player: rows up, columns to the right. */
  row: number;
  column: number;
  /** Picture of what is there; empty while unknown. */
  image: string;
  isHidden: boolean;
  /** The player can go there now. */
  isChoice: boolean;
  base: string;
}

/** Height of the marker above a place, in pixels. */
const MARKER_Y = 74;

/** Returns the opacity of a place: rows behind the player, and those that are still hidden, are fainter. */
function opacityOf({ row, isHidden }: Place): number {
  if (row < 0) return 130;
  return isHidden ? 190 : 255;
}

/** A place of the map. */
@RefClass
export class ActView348ItemComp extends bind(ListItemRenderComponent<Place>, {
  baseImg: GameSprite, itemImg: GameSprite, cloudImg: Node, tips: Node, useSpine: RoleSpine,
}) {
  override setData(place: Place): void {
    super.setData(place);
    const { baseImg, itemImg, cloudImg, tips, useSpine } = this.ui;
    const { at, row, column, image, isHidden, isChoice, base } = place;
    Object.assign(this.node, at, { zIndex: -at.y, opacity: opacityOf(place) });
    baseImg.source = base;
    itemImg.source = row > 0 ? image : "";
    // Clouds cover every second hidden place.
    cloudImg.active = isHidden && (row + column) % 2 !== 0;
    tips.active = isChoice;
    useSpine.node.active = false;
    for (const node of [tips, itemImg.node]) stopTweens(node);
    Object.assign(itemImg.node, { scaleX: 1, scaleY: 1 });
    if (!isChoice) return;
    tips.y = MARKER_Y;
    tween(tips).sequence(tween(tips).by(0.4, { y: 10 }).by(0.4, { y: -10 }).repeat()).start();
  }

  /** Plays the animation of a place that the player has reached. */
  open(): void {
    const { itemImg, tips, useSpine } = this.ui;
    tips.active = false;
    useSpine.node.active = true;
    useSpine.playOnceAction("ui_hdlx_dianji", undefined, false);
    tween(itemImg.node).to(0.12, { scaleX: 1.3, scaleY: 1.3 }).to(0.2, { scaleX: 0, scaleY: 0 }).start();
  }
}
