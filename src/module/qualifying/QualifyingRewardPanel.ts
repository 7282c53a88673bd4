import type { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { NoticeType } from "../notice/NoticeType";
import { CommonRankAndRewardPanel } from "../rank/CommonRankAndRewardPanel";
import { CommonRankAndRewardPanelViewType as ViewType, type RankTabConfig } from "../rank/RankEnumType";
import { QualifyingHangUpRatioView } from "./QualifyingHangUpRatioView";
import { QualifyingModule } from "./QualifyingModule";
import { QualifyingStageRewardView } from "./QualifyingStageRewardView";
import { QualifyingUtils } from "./QualifyingUtils";

const page = (titleStr: string, viewClass: new () => BaseView, notice?: number): RankTabConfig => ({
  viewType: ViewType.REWARD, rankType: RankType.RankingTypeServerQualifying, titleStr, viewClass,
  tabbarData: { text: titleStr, notice },
});

/** Tabs for the levels' rewards and, once there is any, idle income. */
export function seasonRewards(): RankTabConfig[] {
  const hasIdleIncome = QualifyingUtils.idleIncome(QualifyingModule.Ins.level).maxTime > 0;
  const rewards = page("段位奖励", QualifyingStageRewardView, NoticeType.QualifyingHLevelReward);
  return hasIdleIncome ? [rewards, page("挂机效率", QualifyingHangUpRatioView)] : [rewards];
}

/** Rewards of the ranked season. */
@RefClass
export class QualifyingRewardPanel extends CommonRankAndRewardPanel {
  static override readonly demo = () => ({ viewConfig: seasonRewards() });
}
