import { GameHallModule } from "@/module/GameHall/GameHallModule";
import * as MiniGameProto from "../proto/MiniGameProto";
import { proxy } from "../proxy";

export class MiniGameProxy extends proxy("MiniGame", MiniGameProto, {
  GetMiniGameRecordRResponse: ({ records }) => GameHallModule.Ins.updateAllMiniGameInfo(records),
  PassMiniGameRResponse(reply) {
    if (reply.clientReward) GameHallModule.Ins.gamePassCallBacl(reply);
    else GameHallModule.Ins.refreshLevelInfo();
  },
  GetRankListRResponse: (reply) => GameHallModule.Ins.updateRankInfo(reply),
}) {}
