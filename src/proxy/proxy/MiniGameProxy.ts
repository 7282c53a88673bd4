import { GameHallModule } from "@/module/GameHall/GameHallModule";
import { settleAnswer } from "@/module/common/entites/EntityDataParser";
import * as MiniGameProto from "../proto/MiniGameProto";
import { proxy } from "../proxy";

export class MiniGameProxy extends proxy("MiniGame", MiniGameProto, {
  GetMiniGameRecordRResponse: ({ records }) => GameHallModule.Ins.updateAllMiniGameInfo(records),
  PassMiniGameRResponse(reply) {
    if (reply.clientReward) settleAnswer(reply, () => GameHallModule.Ins.gamePassCallBacl(reply));
    else GameHallModule.Ins.refreshLevelInfo();
  },
  GetRankListRResponse: (reply) => GameHallModule.Ins.updateRankInfo(reply),
}) {}
