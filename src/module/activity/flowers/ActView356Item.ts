import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { UIUtils } from "@/core/utils/UIUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { Act365ItemType, type Cell, Segment } from "@/rules/activity/flowers";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import type { FlowersLook } from "./looks";

export interface BoardCell extends Cell {
  look: FlowersLook;
}

const UI = "activity/new_ui/356";
const FLIP = 0.16;
const ABOVE_TEXT = 12;

/** A cell of the flower board: to be turned up, or on the rim a dog or a prize. */
@RefClass
export class ActView356Item extends bind(BaseComponent<BoardCell>, {
  bg: GameSprite, flower: GameSprite, dog: GameSpine, prize: GameSprite, lb_num: GameLabel,
  bottom: Node, right: Node, left_bottom: Node, right_bottom: Node,
}) {
  override setData(cell: BoardCell): void {
    super.setData(cell);
    const { bg, flower, dog, prize, lb_num, bottom, right, left_bottom, right_bottom } = this.ui;
    const { kind, lines, look, rewards } = cell;
    const [isDog, isPrize] = [kind === Act365ItemType.Dog, kind === Act365ItemType.Reward];
    const isReached = isPrize && cell.received;
    const isLight = kind === Act365ItemType.Normal && cell.received;
    bg.source = `${UI}/${isDog ? "dog" : isPrize ? "prize" : isLight ? "light" : "dark"}`;
    flower.source = isLight ? look.light : "";
    UIUtils.setGrey(bg.node, isReached);
    // A dog stays where it has run to.
    dog.node.active = isReached || (isDog && !cell.received);
    dog.node.y = isReached ? ABOVE_TEXT : 0;
    if (dog.node.active) {
      const [source, action] = look.dog;
      dog.source = source;
      dog.repeat(action);
    }
    const [[type = 0, code = 0, num = 0] = []] = rewards;
    prize.source = (type && !isReached && EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon) || "";
    lb_num.string = isReached ? i18n("已领取") : type ? `x${num}` : "";
    bottom.active = !!(lines & Segment.ACT_356_BOTTOM);
    right.active = !!(lines & Segment.ACT_356_RIGHT);
    left_bottom.active = !!(lines & Segment.ACT_356_LEFT_BOTTOM);
    right_bottom.active = !!(lines & Segment.ACT_356_RIGHT_BOTTOM);
  }

  /** Turns the cell over to another state. */
  turn(cell: BoardCell, delay: number, done?: () => void): void {
    const { node } = this;
    tween(node)
      .delay(delay)
      .to(FLIP, { scaleX: 0 })
      .call(() => this.setData(cell))
      .to(FLIP, { scaleX: 1 })
      .call(() => done?.())
      .start();
  }

  override onDisable(): void {
    stopTweens(this.node);
    this.node.scaleX = 1;
  }
}
