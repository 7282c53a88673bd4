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
const COLORS = { 1: ["#FFDA68", "#FFAC4A"], 2: ["#6DFAE8", "#5ADCF8"], 3: ["#BBF88A", "#65E981"] } as const;

/** Tab of a chapter. */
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
    const [title, time] = COLORS[tab.state];
    chapter_img.source = tab.picture;
    name_lb.string = tab.name;
    name_lb.node.color = parseColor(title);
    time_lb.string = tab.time;
    time_lb.node.color = parseColor(time);
    choose_img.active = tab.isChosen;
  }
}
