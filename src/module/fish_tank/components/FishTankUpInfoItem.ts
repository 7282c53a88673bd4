import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";

/** A value of a tank: its name, the current value, and the value at the next level ("" without one). */
export interface FishTankUpInfoItemVo {
  /** From 1 for fish types; 0 for values of the tank itself. */
  index: number;
  str1: string;
  str2: string;
  str3: string;
}

const TANK_COLOR = parseColor("#FF5F7D");
const FISH_TYPE_COLOR = parseColor("#F8FFA4");

@RefClass
export class FishTankUpInfoItem extends bind(BaseComponent<FishTankUpInfoItemVo>, {
  item_bg: Node, lb_1: GameLabel, lb_2: GameLabel, lb_3: GameLabel, jiantou_img: Node, upArrow: Node,
}) {
  override setData(line: FishTankUpInfoItemVo): void {
    super.setData(line);
    const { item_bg, lb_1, lb_2, lb_3, jiantou_img, upArrow } = this.ui;
    item_bg.active = line.index % 2 === 0;
    for (const [label, text] of [[lb_1, line.str1], [lb_2, line.str2], [lb_3, line.str3]] as const) {
      label.string = text;
      label.node.color = line.index ? FISH_TYPE_COLOR : TANK_COLOR;
    }
    jiantou_img.active = upArrow.active = !!line.str3;
  }
}
