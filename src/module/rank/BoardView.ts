import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { onReconnected } from "@/core/manager/reconnect";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { bind } from "@/extension/view/ResBase";
import type { RankTabConfig } from "./RankEnumType";
import { type RankList, RankModule } from "./RankModule";

/** Base of leaderboards; the tab tells the source. */
export abstract class BoardView<Tab extends RankTabConfig = RankTabConfig> extends bind(BaseView, {
  list: ScrollerListComponent, lb_empty: Node,
}) {
  protected config: Tab | undefined;

  override addEvents(): void {
    // The player may have been away for days.
    this.undo(onReconnected(() => this.config && this.updateView(this.config)));
  }

  override updateView(config: Tab): void {
    // Another board's entries appear one after another, too.
    if (this.config && this.config.rankType !== config.rankType) this.ui.list.hasPlayAnimation = false;
    // A board that is loaded again stays until then.
    if (this.config !== config) {
      this.config = config;
      this.draw();
    }
    const onBoard = (board: RankList): void => {
      // Another tab may have been chosen by the time that a board arrives.
      if (this.config === config) this.draw(board);
    };
    if (config.getCustomInfo) {
      config.getCustomInfo(onBoard);
      return;
    }
    const { rankType, rankSubType, cacheTime } = config;
    RankModule.Ins.getRankList(rankType!, rankSubType, config.getDynamicCacheTime?.() ?? cacheTime, onBoard);
  }

  /** Called without a board until it has loaded. */
  protected abstract draw(board?: RankList): void;
}
