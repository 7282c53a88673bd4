import { TimerManager } from "@/core/manager/TimerManager";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { RoundInfo_GuildFortress_S2C as RoundInfo } from "@/proxy/proto/GuildFortressProto";

export interface ProgressItem {
  roundInfo: RoundInfo;
  /** Whether the round is selected. */
  isCur: boolean;
  curGameId: number;
}

/** Month and day of a round. */
export const dayOf = ({ startZeroTime = 0 }: RoundInfo): string => TimerManager.Ins.format(startZeroTime, "M.d");

/** A round of the season: past, today's or to come. */
@RefClass
export class GuildFortressEntryViewProgressItem extends bind(BaseComponent<ProgressItem>, {
  itemBg: GameSprite, dateTxt: GameLabel, kindTxt: GameLabel, arrowImg: Node,
}) {
  override setData(item: ProgressItem): void {
    super.setData(item);
    const { roundInfo, isCur, curGameId } = item;
    const { gameId = 0, isMonth } = roundInfo;
    this.ui.dateTxt.string = dayOf(roundInfo);
    this.ui.kindTxt.string = isMonth ? i18n("巅峰赛") : i18n("精英赛");
    this.ui.arrowImg.active = isCur;
    this.getComponent(GameButton)!.enabled = !isCur;
    let background = 2;
    if (gameId < curGameId) background = 1;
    if (gameId > curGameId) background = 3;
    this.ui.itemBg.source = `guildFortress/new_ui/auto/blz_img_zs${background}`;
  }
}
