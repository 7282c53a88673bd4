import type { AdPlace } from "@/core/constant/ClientEnum";
import type { UILayerType } from "@/extension/view/ViewEnums";
import type { ResourceBarData } from "../ResourceBarComponent";
import type { IEntityDataLoader } from "./entities";
import type { RewardList } from "./RewardList";
import type { ServerRewardList } from "./ServerRewardList";

/** Two buttons beneath the rewards: mostly one that ends it and one that draws again. All is asked for when the rewards stand. */
export interface RepeatConfig {
  /** The player's record of the choice to skip the animation; none offers no such choice. */
  toggleTag?: string;
  toggleChangedCallBakc?(skips: boolean): void;
  /** The captions; a button without one is hidden. */
  getTip1?(): string | null | undefined;
  getTip2?(): string | null | undefined;
  /** What one draw costs, and ten. Without amounts the second button shows the first price tenfold, if it is to have one. */
  getCost1?(): IEntityDataLoader | null | undefined;
  getCost2?(): IEntityDataLoader | null | undefined;
  /** One draw costs nothing this time. */
  isFree?(): boolean;
  /** Hears 1 of the first button, 10 of the second. */
  confirmHandle?(count: number): void;
  getResourceBarData?(): ResourceBarData["data"] | null | undefined;
}

/** An ad that makes the reward larger. Whoever owns it hears of its end from the platform. */
export interface AdvConfig {
  /** A day. */
  advWatchMaxTimes: number;
  /** Seconds from one to the next. */
  advWatchCd: number;
  ad_position: AdPlace;
  advTipsTxt: string;
  getCurAdvWatchTimes(): number;
  /** Server seconds. */
  getLastWatchAdvDt(): number;
}

/** What the reward pop-up shows. */
export interface ICommonRewardData {
  entityList?: RewardList;
  /** The places in that list of heroes whom the player had already: they came as shards. */
  converted?: ReadonlySet<number>;
  /** Applied when the player has closed the pop-up. */
  serverReward?: ServerRewardList;
  mulConfig?: RepeatConfig;
  advConfig?: AdvConfig;
  /** What was gained beside it, with those entities. */
  rewardTip?: string;
  entityListShow?: RewardList;
  /** What runs waits for it to be seen, not the other way round. */
  isAwaited?: true;
  /** It comes by itself, and not over what the player looks at. */
  isUnasked?: true;
  /** Captions above the rewards. */
  sweepTip?: string;
  tip?: string;
  /** For whoever opens the pop-up: where it stands, if not among the ordinary screens. */
  specialLayer?: UILayerType;
  /** The battle that it was won in, for those who hear of the end. */
  battleType?: number;
}
