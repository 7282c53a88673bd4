import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { BaseView } from "@/core/view/BaseView";
import type { TabData } from "@/component/ui/TabBarItemComponent";
import type { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { CommonRankRewardAndTopRewardView } from "./CommonRankRewardAndTopRewardView";
import { CommonRankRewardSubView } from "./CommonRankRewardSubView";
import { CommonRankShowRewardView } from "./CommonRankShowRewardView";
import { CommonRankSubView } from "./CommonRankSubView";
import type { PlaceReward } from "./places";
import type { RankList } from "./RankModule";
import type { ShowRewardRow } from "./RankShowRewardDataComponent";
import type { RankRowData } from "./RnakSubViewItem";

/** Kinds of tabs of the leaderboard panel. */
export enum CommonRankAndRewardPanelViewType {
  /** A leaderboard. */
  RANK,
  /** Rewards by place. */
  REWARD,
  /** Rewards by target. */
  SHOW_REWARD,
  /** Reward for each attempt, above the rewards by place. */
  TOP_REWARD,
}

type TabLook = Omit<TabData, "index">;
type RowLook = Pick<
  RankRowData,
  "decorateValueFunc" | "decorateRichTextFunc" | "decorateRiseFunc" | "showCheckFunc" | "blockArrest" | "blockArrestTips"
>;

/** A tab of the leaderboard panel. Texts are shown in the player's language. */
export interface RankTabConfig extends RowLook {
  viewType: CommonRankAndRewardPanelViewType;
  /** Replaces the kind's own view. */
  viewClass?: new () => BaseView;
  tabTxt?: string;
  tabbarData?: TabLook;
  titleStr?: string;
  decorateRankTitleStr?(): string;

  rankType?: RankType;
  rankSubType?: number;
  /** Seconds in the cache. */
  cacheTime?: number;
  getDynamicCacheTime?(): number;
  /** Replaces the server's board, or provides the rewards by place of a `TOP_REWARD` tab. */
  getCustomInfo?(callback?: (board: RankList) => void): TopInfo | void;
  getCustomRank?(rankType: RankType, rankSubType: number | undefined, callback: (board: { selfRank?: { rank?: number } }) => void): void;

  /** Name of the ranked value. */
  rankTypeTxt?: string;
  /** Whether server numbers are shown; by default only to players of merged servers. */
  showServerNum?(): boolean;
  noShowSelfFunc?(board: RankList): boolean;

  /** Heads of the columns. */
  titleBar?: { title_01: string; title_02: string };
  getRewardList?(): readonly ShowRewardRow[];
  topTipTxt?: string;
  getTopRerward?(): readonly { type: number; code: number; num: number }[];

  /** For the page of the limited-time ranking. */
  bannerImg?: string;
  descText?: string;
  actCode?: number;
}

export interface TopInfo {
  curSelfRank: number;
  rewardData: readonly PlaceReward[];
}

const look = (background: string, selected: string) => (text: string): TabLook => ({
  text, background: ResPathUtils.getCommonTexturePath(background), backgroundSelected: ResPathUtils.getCommonTexturePath(selected),
});

export const tabLooks = {
  plain: (text: string): TabLook => ({ text }),
  orange: look("tab/common_bth_cwanniu_04", "tab/common_bth_cwanniu_03"),
  flat: look("common/common_img_weixuan", "common/common_img_xuanzhong"),
};

export const ViewTypeToTabbar: Readonly<Record<CommonRankAndRewardPanelViewType, TabLook>> = {
  [CommonRankAndRewardPanelViewType.RANK]: { text: "排行" },
  [CommonRankAndRewardPanelViewType.REWARD]: { text: "奖励" },
  [CommonRankAndRewardPanelViewType.SHOW_REWARD]: { text: "成就" },
  [CommonRankAndRewardPanelViewType.TOP_REWARD]: { text: "奖励" },
};

export const viewTypeToView: Readonly<Record<CommonRankAndRewardPanelViewType, new () => BaseView>> = {
  [CommonRankAndRewardPanelViewType.RANK]: CommonRankSubView,
  [CommonRankAndRewardPanelViewType.REWARD]: CommonRankRewardSubView,
  [CommonRankAndRewardPanelViewType.SHOW_REWARD]: CommonRankShowRewardView,
  [CommonRankAndRewardPanelViewType.TOP_REWARD]: CommonRankRewardAndTopRewardView,
};
