import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BaseView } from "@/core/view/BaseView";
import { Widget } from "@/engine/components/Widget";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { type PlaceReward, rewardsOf } from "../rank/places";
import { RankRewardDataComponent, type RankRewardRowData } from "../rank/RankRewardDataComponent";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { EliminationArenaModule, KNOCKOUT_GROUP } from "./EliminationArenaModule";

/** The first three places have medals, the others a text such as 4~10. */
function rewardRow(reward: Pick<PlaceReward, "rankUpper" | "rankLower" | "rewards">): RankRewardRowData {
  const { rankUpper, rankLower } = reward;
  const isMedal = rankLower <= 3;
  const range = rankLower === rankUpper ? String(rankUpper) : i18n`${rankUpper}~${rankLower}`;
  const place = isMedal ? { rank: rankLower, fixText: "" } : { rank: rankUpper, fixText: range };
  return { rewardInfo: { ...reward, ...place }, index: rankLower - 1 };
}

/** Rewards by place, and the player's own at present. */
@RefClass
export class HighPVPRewardView extends bind(BaseView, { content: ScrollerListComponent, self: RankRewardDataComponent }) {
  override skinName = "highPVP/prefab/highPVPRewardView";
  /** Group whose ranking was requested. */
  private group = 0;

  override addEvents(): void {
    this.listen(EliminationArenaModule.Ins, Event.getRankInfo, (_event, [{ selfRank }, groupId]) => {
      if (groupId === this.group && selfRank?.rank) this.showMyReward(selfRank.rank);
    });
  }

  override updateView(): void {
    const { content } = this.ui;
    const arena = EliminationArenaModule.Ins;
    this.setMyRowShown(false);
    content.replaceAll(this.rewards.map(rewardRow));
    this.group = arena.getPVPCurStage() === Stage.GroupStage ? (arena.getSelfGroup() ?? 0) : KNOCKOUT_GROUP;
    if (arena.isStillIn) arena.getPVPRankInfo(this.group);
  }

  private get rewards(): PlaceReward[] {
    return rewardsOf(RankType.RankingTypeEliminationArenaEliminate).sort((a, b) => a.rankLower - b.rankLower);
  }

  /** The list starts below the player's own row. */
  private setMyRowShown(isShown: boolean): void {
    const { content, self } = this.ui;
    self.node.active = isShown;
    content.getComponent(Widget)!.top = isShown ? 130 : 6;
  }

  private showMyReward(rank: number): void {
    const rewards = this.rewards.find(({ rankUpper, rankLower }) => rankUpper <= rank && rank <= rankLower)?.rewards ?? [];
    this.setMyRowShown(true);
    this.ui.self.data = rewardRow({ rankUpper: rank, rankLower: rank, rewards });
  }
}
