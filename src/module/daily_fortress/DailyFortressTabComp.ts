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

/** Chapters use these in rotation. */
const LOOKS = [
  { nameColor: "#FFDA68", timeColor: "#FFAC4A", picture: "chapter/4" },
  { nameColor: "#6DFAE8", timeColor: "#5ADCF8", picture: "chapter/7" },
  { nameColor: "#BBF88A", timeColor: "#65E981", picture: "chapter/10" },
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
    const { nameColor, timeColor, picture } = LOOKS.at((chapter.id - 1) % LOOKS.length)!;
    chapter_img.source = ResPathUtils.getShuzhiPath(picture);
    name_lb.string = chapter.name;
    name_lb.node.color = parseColor(nameColor);
    const days = Array.from(chapter.weekNumL ?? [], weekdayName);
    time_lb.string = isOpenOn(weekday(), chapter) ? i18n("今日开放") : days.join(" ");
    time_lb.node.color = parseColor(timeColor);
    choose_img.active = isChosen;
  }
}
