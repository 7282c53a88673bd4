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

const COLORS: Readonly<Record<number, readonly [title: string, time: string]>> = {
  1: ["#FFDA68", "#FFAC4A"],
  2: ["#6DFAE8", "#5ADCF8"],
  3: ["#BBF88A", "#65E981"],
};
/** The landscapes that they lie in. */
const PLACES: Readonly<Record<number, number>> = { 1: 4, 2: 7, 3: 10 };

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
    const [title, time] = COLORS[chapter.id]!;
    chapter_img.source = ResPathUtils.getShuzhiPath(`chapter/${PLACES[chapter.id]}`);
    name_lb.string = chapter.name;
    name_lb.node.color = parseColor(title);
    const days = Array.from(chapter.weekNumL ?? [], weekdayName);
    time_lb.string = isOpenOn(weekday(), chapter) ? i18n("今日开放") : days.join(" ");
    time_lb.node.color = parseColor(time);
    choose_img.active = isChosen;
  }
}
