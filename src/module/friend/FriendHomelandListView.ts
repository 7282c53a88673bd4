import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { RankingSubType_Ranking_Enum as SubType, RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { openScreen } from "../common/openScreen";
import { PlayerModule } from "../player/PlayerModule";
import { RankModule } from "../rank/RankModule";
import type { HomelandRankRow } from "./FriendHomelandItem";
import { FriendModule } from "./FriendModule";
import { FriendHomelandListViewType as ListType, FriendViewType } from "./FriendViewType";

/** Lists of homelands to visit: those of friends, and those of the strongest players. */
@RefClass
export class FriendHomelandListView extends bind(BasePanel, {
  _tabbar: TabBarComponent,
  lb_title: GameLabel,
  neighbours: Node,
  ranks: Node,
  homeland_list: ScrollerListComponent,
  _content: ScrollerListComponent,
  btn_goto: CommonButtonComponent,
}) {
  override skinName = "friend/prefabs/friendHomelandListView";
  private _curViewType: ListType | undefined;

  override initRunData(): void {
    const { _tabbar } = this.ui;
    _tabbar.data = [{ index: ListType.Homeland, text: "邻 居" }, { index: ListType.Rank, text: "排 行" }];
    _tabbar.onItemSelectCallback = (index, chosen) => this._onTabbarSelect(index, chosen?.text);
  }

  override addEvents(): void {
    this.onPress(this.ui.btn_goto, () => {
      this.close();
      openScreen("FriendView", { viewIndex: FriendViewType.Recommend });
    });
  }

  override updateView(): void {
    this.ui._tabbar.setIndex(ListType.Homeland);
  }

  override onClose(): void {
    this._curViewType = undefined;
  }

  _onTabbarSelect(type: ListType, title = ""): void {
    if (type === this._curViewType) return;
    this._curViewType = type;
    const { lb_title, neighbours, ranks } = this.ui;
    lb_title.string = i18n(title);
    neighbours.active = type === ListType.Homeland;
    ranks.active = !neighbours.active;
    if (neighbours.active) this._updateHomelandList();
    else this._updateRankView();
  }

  _updateHomelandList(): void {
    const friendsHomes = FriendModule.Ins.canList.filter(({ playerId }) => playerId !== PlayerModule.Ins.playerId);
    this.ui.homeland_list.replaceAll(friendsHomes.map((canAndFrindInfo) => ({ canAndFrindInfo })));
  }

  _updateRankView(): void {
    RankModule.Ins.getRankList(RankType.RankingTypeFightCap, SubType.Zero, 0, ({ ranks }) => {
      if (this._curViewType !== ListType.Rank) return;
      const rows = Array.from(ranks ?? [], (rankData): HomelandRankRow => ({
        rankData,
        keyString: i18n("战力"),
        showServerNum: false,
        canAndFrindInfo: FriendModule.Ins.getCanByPlayerId(rankData.playerBaseInfo?.playerId ?? 0),
      }));
      this.ui._content.replaceAll(rows);
    });
  }
}
