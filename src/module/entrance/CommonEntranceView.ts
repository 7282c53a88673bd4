import { ListView } from "@/component/ui/list/ListView";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { isUnlocked } from "../main/MainBtnConfig";
import { RankEventType, RankModule } from "../rank/RankModule";
import type { EntranceConfig } from "./EntranceConfigInterface";
import { EntranceToConfig } from "./EntranceToConfig";

/** Lists the game modes. */
@RefClass
export class CommonEntranceView extends bind(BaseView, { title_lb: GameLabel, gp_content: ListView }) {
  override skinName = "entrance/prefabs/commonEntranceView";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  override addEvents(): void {
    this.listen(RankModule.Ins, RankEventType.GetRankList, this._onGetRankListHandler);
  }

  override updateView(): void {
    const { titleStr, config } = EntranceToConfig.Pve;
    const order = ({ moduleId, priority }: EntranceConfig): number => priority + (isUnlocked(moduleId) ? 0 : 100);
    const modes = Object.values(config()).filter((mode) => !mode.isBlock());
    this.ui.title_lb.string = i18n(titleStr);
    this.ui.gp_content.reSetDataProvider = modes.sort((a, b) => order(a) - order(b));
  }

  /** The cards tell the player's places. */
  private _onGetRankListHandler(_event: number, [, reply]: EventArgs): void {
    if (!reply.err) this.ui.gp_content.updateRender();
  }
}
