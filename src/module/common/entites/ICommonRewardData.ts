import type { AdPlace } from "@/core/constant/ClientEnum";
import type { UILayerType } from "@/extension/view/ViewEnums";
import type { ResourceBarData } from "../ResourceBarComponent";
import type { IEntityDataLoader } from "./entities";
import type { RewardList } from "./RewardList";
import type { ServerRewardList } from "./ServerRewardList";

/** Two buttons below the rewards, usually to close and to draw again. The getters are called once all rewards are revealed. */
export interface RepeatConfig {
  /** Key that stores whether the player skips the animation. Without it there is no such choice. */
  toggleTag?: string;
  toggleChangedCallBakc?(skips: boolean): void;
  /** Captions of the buttons. A button without one is hidden. */
  getTip1?(): string | null | undefined;
  getTip2?(): string | null | undefined;
  /** Prices of one draw and of ten. If they have no amounts, they are 1 and 10 pieces of the first. */
  getCost1?(): IEntityDataLoader | null | undefined;
  getCost2?(): IEntityDataLoader | null | undefined;
  /** Whether one draw is free this time. */
  isFree?(): boolean;
  /** Called with 1 for the first button, with 10 for the second. */
  confirmHandle?(count: number): void;
  getResourceBarData?(): ResourceBarData["data"] | null | undefined;
}

/** An advertisement that increases the reward. Its owner learns from the platform when it has ended. */
export interface AdvConfig {
  /** Per day. */
  advWatchMaxTimes: number;
  /** Seconds between two advertisements. */
  advWatchCd: number;
  ad_position: AdPlace;
  advTipsTxt: string;
  getCurAdvWatchTimes(): number;
  /** Server time in seconds. */
  getLastWatchAdvDt(): number;
}

/** What the reward pop-up shows. */
export interface ICommonRewardData {
  entityList?: RewardList;
  /** Indexes in `entityList` of heroes that came as shards, because the player had them already. */
  converted?: ReadonlySet<number>;
  /** Applied when the player has closed the pop-up. */
  serverReward?: ServerRewardList;
  mulConfig?: RepeatConfig;
  advConfig?: AdvConfig;
  /** Text on additional gains, and their entities. */
  rewardTip?: string;
  entityListShow?: RewardList;
  /** A running game waits for the pop-up, not the other way round. */
  showsDuringGame?: true;
  /** It opens by itself, so it waits for the main screen. */
  isUnasked?: true;
  /** Captions above the rewards. */
  sweepTip?: string;
  tip?: string;
  /** Layer of the pop-up, if it isn't that of ordinary screens. */
  specialLayer?: UILayerType;
  /** Type of the battle that brought it, for listeners to `CloseCommonRewardView`. */
  battleType?: number;
}
