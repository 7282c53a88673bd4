import type { Triple } from "@/config/table";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { FishingEventType, FishingModule } from "@/module/fishing/FishingModule";
import { TaskModule } from "@/module/task/TaskModule";
import * as FishingProto from "../proto/FishingProto";
import type { FishingEquipUpGradeR_Fishing_S2C as EquipR, PowerInfo_Fishing_S2C as PowerInfo } from "../proto/FishingProto";
import { TaskType_Task_Enum as TaskType } from "../proto/TaskProto";
import { proxy } from "../proxy";

function updatePower({ powerInfo }: { powerInfo?: PowerInfo }): void {
  if (powerInfo) FishingModule.Ins.updatePowerInfo({ buyTimes: 0, ...powerInfo });
}

const updateEquip = ({ fishEquip }: EquipR): void => FishingModule.Ins.updateFishEquip(fishEquip);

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
    FishingPowerPPush: updatePower,
    GetPowerInfoRResponse: updatePower,
    BuyPowerRResponse: updatePower,
    FishingLevelUpPPush: (info) => FishingModule.Ins.onLevelUp(info),
    UpgradeFishingLevelRResponse: ({ fishingInfo }) => FishingModule.Ins.updateLevel(fishingInfo ?? {}),

    UseBaitRResponse({ bait = 0 }) {
      FishingModule.Ins.bait = bait;
    },

    /** Quiet sales, such as those by automatic fishing, show no pop-up. */
    SellFishRResponse({ clientReward }, args) {
      const [_callback, isQuiet = false, price = []] = args as [unknown, boolean?, (readonly Triple[])?];
      if (isQuiet) EntityDataParser.Ins.applyReward(clientReward);
      FishingModule.Ins.dispatchEvent(FishingEventType.FishingSellResultUpdate, price);
    },

    FishingEquipUpGradeRResponse: updateEquip,
    FishingEquipRefreshAttrRResponse: updateEquip,
    FishingEquipSaveAttrRResponse: updateEquip,

    FishingToGroundRResponse({ sceneId }) {
      FishingModule.Ins.goToGround(sceneId);
    },

    FishingDailyTaskCommitRResponse(reply) {
      if (reply.task) TaskModule.Ins.updateTasks(TaskType.FishingDaily, [reply.task]);
      FishingModule.Ins.dispatchEvent(FishingEventType.FishingCommitOrderSuccess);
    },

    ActiveHandBookRResponse: ({ code = 0 }) => FishingModule.Ins.activateHandBook(code),

    GetHandbookTargetRewardRResponse: () =>
      FishingModule.Ins.dispatchEvent(FishingEventType.GetHandbookTargetRewardRResponse),

    FishingDebugInfoPPush: ({ infos }) => FishingModule.Ins.updateDebugInfo(infos),
  },
  { receiveErr: ["FishingR"] },
) {}
