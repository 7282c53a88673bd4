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
/** Seconds of each half of a cell's turn. */
const HALF_TURN = 0.16;
/** Height of a dog above the text of its prize. */
const ABOVE_TEXT = 12;

/** Returns the name of a cell's ground. */
function groundOf({ kind, received }: Cell): string {
  if (kind === Act365ItemType.Dog) return "dog";
  if (kind === Act365ItemType.Reward) return "prize";
  return received ? "light" : "dark";
}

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
    const isDog = kind === Act365ItemType.Dog;
    const isReachedPrize = kind === Act365ItemType.Reward && cell.received;
    const isTurnedUp = kind === Act365ItemType.Normal && cell.received;
    bg.source = `${UI}/${groundOf(cell)}`;
    flower.source = isTurnedUp ? look.light : "";
    UIUtils.setGrey(bg.node, isReachedPrize);
    // A dog stays where it has run to.
    dog.node.active = isReachedPrize || (isDog && !cell.received);
    dog.node.y = isReachedPrize ? ABOVE_TEXT : 0;
    if (dog.node.active) {
      dog.source = look.dog.source;
      dog.repeat(look.dog.action);
    }
    let prizeIcon = "";
    let text = isReachedPrize ? i18n("已领取") : "";
    if (rewards[0] && !isReachedPrize) {
      const [type, code, num] = rewards[0];
      prizeIcon = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
      text = `x${num}`;
    }
    prize.source = prizeIcon;
    lb_num.string = text;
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
      .to(HALF_TURN, { scaleX: 0 })
      .call(() => this.setData(cell))
      .to(HALF_TURN, { scaleX: 1 })
      .call(() => done?.())
      .start();
  }

  override onDisable(): void {
    stopTweens(this.node);
    this.node.scaleX = 1;
  }
}
