import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BaseView } from "@/core/view/BaseView";
import { Widget } from "@/engine/components/Widget";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { i18n } from "@/extension/language/i18n";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import type { GetRanksR_EliminationArena_S2C as Ranks } from "@/proxy/proto/EliminationArenaProto";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { HighPVPTeamScoreRankItemComp, scoreRow } from "./comp/HighPVPTeamScoreRankItemComp";
import { EliminationArenaModule, KNOCKOUT_GROUP } from "./EliminationArenaModule";

const GROUPS = [..."ABCDEFGH"];

/** Rankings of the groups during the group stage, otherwise the knockout's ranking. */
@RefClass
export class HighPVPTeamScoreRankView extends bind(BaseView, {
  groups: Node, tabBar: TabBarComponent, tabPre: GameButton, tabNext: GameButton, content: ScrollerListComponent,
  self: HighPVPTeamScoreRankItemComp,
}) {
  override skinName = "highPVP/prefab/highPVPTeamScoreRankView";
  /** Index of the shown ranking; its group id is one more. */
  private _curIndex = -1;
  /** What the player has turned to. New data leave it. */
  private chosenIndex: number | undefined;

  override addEvents(): void {
    const { tabBar, tabPre, tabNext, content } = this.ui;
    const choose = (index: number): void => {
      if (index !== this._curIndex) content.scrollerView.scrollToTop();
      this.selectGroup((this.chosenIndex = index));
    };
    this.chosenIndex = undefined;
    tabBar.onItemSelectCallback = choose;
    this.onPress(tabPre, () => choose(this._curIndex - 1));
    this.onPress(tabNext, () => choose(this._curIndex + 1));
    this.listen(EliminationArenaModule.Ins, Event.getRankInfo, (_event, [ranks, groupId]) => {
      if (groupId === this._curIndex + 1) this.show(ranks);
    });
    this.show({});
  }

  override updateView(): void {
    const { groups, tabBar } = this.ui;
    const arena = EliminationArenaModule.Ins;
    const isGroupStage = arena.getPVPCurStage() === Stage.GroupStage;
    this._curIndex = -1;
    groups.active = isGroupStage;
    if (!isGroupStage) return this.selectGroup(KNOCKOUT_GROUP - 1);
    tabBar.data = GROUPS.map((letter, index) => ({ index, text: i18n`${letter} 组` }));
    this.selectGroup(this.chosenIndex ?? (arena.getSelfGroup() || 1) - 1);
  }

  private selectGroup(index: number): void {
    if (index === this._curIndex) return;
    this._curIndex = index;
    const { tabBar, tabPre, tabNext } = this.ui;
    if (index < GROUPS.length) tabBar.setIndex(index, false);
    tabPre.node.active = index > 0;
    tabNext.node.active = index < GROUPS.length - 1;
    EliminationArenaModule.Ins.getPVPRankInfo(index + 1);
  }

  private show({ selfRank, ranks }: Ranks): void {
    const { groups, content, self } = this.ui;
    const sortedRanks = [...(ranks ?? [])].sort((a, b) => (a.rank ?? 0) - (b.rank ?? 0));
    content.replaceAll(sortedRanks.map(scoreRow));
    self.node.active = !!selfRank?.playerBaseInfo;
    // The list fills the space between the tabs and the player's own row.
    Object.assign(content.getComponent(Widget)!, { top: groups.active ? 80 : 8, bottom: self.node.active ? 134 : 8 });
    if (selfRank?.playerBaseInfo) self.data = scoreRow(selfRank);
  }
}
