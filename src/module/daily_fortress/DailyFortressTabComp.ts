import type { DailyFortressChapterLO } from "@/config/pve";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Node } from "@/engine/Node";
import { parseColor } from "@/engine/color";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { isOpenOn } from "@/rules/fortress";
import { weekday, weekdayName } from "../entrance/PveEntranceConfig";

/** Title colour, colour of the days, and landscape. Chapters use them in rotation. */
const LOOKS = [
  ["#FFDA68", "#FFAC4A", 4],
  ["#6DFAE8", "#5ADCF8", 7],
  ["#BBF88A", "#65E981", 10],
] as const;

export interface DailyFortressTabCompVo {
  chapter: DailyFortressChapterLO;
  isChosen: boolean;
}

/** A chapter, and the days on which it's open. */
@RefClass
export class DailyFortressTabComp extends bind(BaseComponent<DailyFortressTabCompVo>, {
  chapter_img: GameSprite,
  name_lb: GameLabel,
  time_lb: GameLabel,
  choose_img: Node,
}) {
  override setData(tab: DailyFortressTabCompVo): void {
    super.setData(tab);
    const { chapter, isChosen } = tab;
    const { chapter_img, name_lb, time_lb, choose_img } = this.ui;
    const [title, time, place] = LOOKS.at((chapter.id - 1) % LOOKS.length)!;
    chapter_img.source = ResPathUtils.getShuzhiPath(`chapter/${place}`);
    name_lb.string = chapter.name;
    name_lb.node.color = parseColor(title);
    const days = Array.from(chapter.weekNumL ?? [], weekdayName);
    time_lb.string = isOpenOn(weekday(), chapter) ? i18n("今日开放") : days.join(" ");
    time_lb.node.color = parseColor(time);
    choose_img.active = isChosen;
  }
}
