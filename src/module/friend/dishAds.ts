import { ConfigMgr } from "@/core/config/ConfigMgr";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import type { AdvConfig } from "../common/entites/ICommonRewardData";
import { FriendModule } from "./FriendModule";

/** Settings of the advertisement that doubles a dish's reward. */
export function dishAds(): AdvConfig {
  const [advWatchMaxTimes = 0, advWatchCd = 0] = ConfigMgr.getConstJson<number[]>("FriendOpenCanAdTimes") ?? [];
  return {
    advWatchMaxTimes,
    advWatchCd,
    ad_position: ADV_FUNTION_NAME.FriendCanReward,
    advTipsTxt: "观看后本次收益双倍",
    getCurAdvWatchTimes: () => FriendModule.Ins.watchAdNum ?? 0,
    getLastWatchAdvDt: () => FriendModule.Ins.watchAdDt ?? 0,
  };
}
