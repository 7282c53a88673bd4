import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";

export interface FishTankTab {
  picture: string;
  name: string;
  time: string;
  /** Key of `COLORS`. */
  state: 1 | 2 | 3;
  isChosen: boolean;
}

/** Colours of the name and the time, by state. */
const COLORS = {
  1: { name: "#FFDA68", time: "#FFAC4A" },
  2: { name: "#6DFAE8", time: "#5ADCF8" },
  3: { name: "#BBF88A", time: "#65E981" },
};

/** Tab of a chapter. No screen uses it. */
@RefClass
export class FishTankTabComp extends bind(BaseComponent<FishTankTab>, {
  chapter_img: GameSprite,
  name_lb: GameLabel,
  time_lb: GameLabel,
  choose_img: Node,
}) {
  override setData(tab: FishTankTab): void {
    super.setData(tab);
    const { chapter_img, name_lb, time_lb, choose_img } = this.ui;
    const colors = COLORS[tab.state];
    chapter_img.source = tab.picture;
    name_lb.string = tab.name;
    name_lb.node.color = parseColor(colors.name);
    time_lb.string = tab.time;
    time_lb.node.color = parseColor(colors.time);
    choose_img.active = tab.isChosen;
  }
}
