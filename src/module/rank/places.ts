import { RankingRewardLO } from "@/config/arena";
import type { Triple } from "@/config/table";
import { rankMapToImg } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { i18n } from "@/extension/language/i18n";
import type { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";

/** The medal of the first three places; "" for others. */
export const medalOf = (rank = 0): string => rankMapToImg[rank] ?? "";

export const isFirstThree = (place: number): boolean => place >= 1 && place <= 3;

/** The frame around the head of the first three; "" for others. */
export const headFrameOf = (place: number): string => (isFirstThree(place) ? `rank/new_ui/rank/phb_img_txk${place}` : "");

/** The plate behind an entry: gold, silver and bronze for the first three. */
export const plateOf = (place: number): string =>
  ResPathUtils.getCommonTexturePath(isFirstThree(place) ? `common/common_img_pm${place}` : "common/common_img_lb1");

/** A range of places with its rewards. */
export interface PlaceReward {
  /** The place whose medal is shown. */
  rank: number;
  rankUpper: number;
  /** 9999 for no end. */
  rankLower: number;
  rewards: readonly Triple[];
  /** Text that replaces the range. */
  fixText?: string;
}

const OPEN = 9999;

/** A range as text: "4-10", "51-", "4". */
export function rangeText({ rankUpper, rankLower }: Pick<PlaceReward, "rankUpper" | "rankLower">): string {
  if (rankLower <= rankUpper) return String(rankUpper);
  return rankLower >= OPEN ? i18n`${rankUpper}-` : `${rankUpper}-${rankLower}`;
}

/** A ranked stage as text. It has a translation of its own, since the row says above that these are stages. */
export const stageText = (stage: number): string => i18n`${stage}${""}关`;

/** Returns the rewards of a board by place, best first. Some boards have several sets of them, of which `subKey` names one. */
export function rewardsOf(type: RankType, subKey?: number): PlaceReward[] {
  const rows = RankingRewardLO.rows.filter((row) => row.type === (type as number));
  const set = rows.filter((row) => row.subKey === subKey);
  return (set.length ? set : rows)
    .sort((a, b) => a.rankUpper - b.rankUpper)
    .map(({ rankUpper, rankLower, rewards }) => ({ rank: rankUpper, rankUpper, rankLower, rewards }));
}
