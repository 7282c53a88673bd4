import type { Triple } from "@/config/table";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { EntityDataParser, settleAnswer } from "@/module/common/entites/EntityDataParser";
import { FishingEventType, FishingModule } from "@/module/fishing/FishingModule";
import { TaskModule } from "@/module/task/TaskModule";
import * as FishingProto from "../proto/FishingProto";
import type { FishingEquipUpGradeR_Fishing_S2C as EquipR, PowerInfo_Fishing_S2C as PowerInfo } from "../proto/FishingProto";
import { TaskType_Task_Enum as TaskType } from "../proto/TaskProto";
import { callBack, proxy } from "../proxy";

const takePower = ({ powerInfo }: { powerInfo?: PowerInfo }): void => void (powerInfo && FishingModule.Ins.updatePowerInfo(powerInfo));

function takeEquip(reply: EquipR, args: EventArgs): void {
  settleAnswer(reply, () => {
    FishingModule.Ins.updateFishEquip(reply.fishEquip);
    callBack(reply, args);
  });
}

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
    FishingPowerPPush: takePower,
    GetPowerInfoRResponse: takePower,
    BuyPowerRResponse: (reply) => settleAnswer(reply, () => takePower(reply)),
    FishingLevelUpPPush: (info) => FishingModule.Ins.updateLevel(info),
    UpgradeFishingLevelRResponse: ({ fishingInfo }) => FishingModule.Ins.updateLevel(fishingInfo ?? {}),

    UseBaitRResponse({ bait = 0 }, args) {
      FishingModule.Ins.bait = bait;
      callBack(undefined, args);
    },

    /** What automatic fishing sells is paid without a pop-up. */
    SellFishRResponse({ clientReward, clientCost }, args) {
      const [, isQuiet = false, price = []] = args as [unknown, boolean?, (readonly Triple[])?];
      EntityDataParser.Ins.handleClientRewardAndCost(clientReward, clientCost, !isQuiet);
      FishingModule.Ins.dispatchEvent(FishingEventType.FishingSellResultUpdate, price);
      callBack(undefined, args);
    },

    FishingEquipUpGradeRResponse: takeEquip,
    FishingEquipRefreshAttrRResponse: takeEquip,
    FishingEquipSaveAttrRResponse: takeEquip,

    FishingToGroundRResponse({ sceneId }, args) {
      FishingModule.Ins.goToGround(sceneId);
      callBack(undefined, args);
    },

    FishingDailyTaskCommitRResponse(reply, args) {
      settleAnswer(reply, () => {
        if (reply.task) TaskModule.Ins.updateTasks(TaskType.FishingDaily, [reply.task]);
        FishingModule.Ins.dispatchEvent(FishingEventType.FishingCommitOrderSuccess);
        callBack(reply, args);
      });
    },

    ActiveHandBookRResponse: ({ code = 0 }) => FishingModule.Ins.activateHandBook(code),

    GetHandbookTargetRewardRResponse: (reply) =>
      settleAnswer(reply, () => FishingModule.Ins.dispatchEvent(FishingEventType.GetHandbookTargetRewardRResponse)),

    FishingDebugInfoPPush: ({ infos }) => FishingModule.Ins.updateDebugInfo(infos),
  },
  ["FishingR"],
) {}
