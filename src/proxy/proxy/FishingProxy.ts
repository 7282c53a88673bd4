import { FishingModule } from "@/module/fishing/FishingModule";
import * as FishingProto from "../proto/FishingProto";
import { proxy } from "../proxy";

export class FishingProxy extends proxy(
  "Fishing",
  FishingProto,
  {
    GetFishingSystemInfoRResponse({ fishingInfo }) {
      FishingModule.Ins.fishingInfo = fishingInfo;
    },
    GetFishingHistoryInfoRResponse: ({ historyInfos }) => FishingModule.Ins.updateFishingHistoryInfo(historyInfos),
    GetFishListRResponse: ({ fishes }) => FishingModule.Ins.updateFishList(fishes),
    FishListPPush: ({ fishes }) => FishingModule.Ins.updateFishList(fishes),
    FishingRResponse: (reply) => FishingModule.Ins.updateFishingResult(reply),
  },
  ["FishingR"],
) {}
