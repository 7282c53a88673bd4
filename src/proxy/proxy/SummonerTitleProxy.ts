import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { SummonerTittleModule } from "@/module/summoner/SummonerTittleModule";
import * as SummonerTitleProto from "../proto/SummonerTitleProto";
import { callBack, proxy } from "../proxy";

export class SummonerTitleProxy extends proxy("SummonerTitle", SummonerTitleProto, {
  GetSummonerTitleInfoRResponse({ titleList }) {
    SummonerTittleModule.Ins.updateCurTittleList(titleList);
  },

  PutOnSummonerTitleRResponse(reply, args) {
    SummonerTittleModule.Ins.putOnTittleCallBack(reply);
    callBack(reply, args);
  },

  /** The screen celebrates a new title by itself. */
  ActivateSummonerTitleRResponse(reply, args) {
    EntityDataParser.Ins.handleClientRewardAndCost(reply.clientReward, reply.clientCost, false);
    callBack(reply, args);
  },

  PushSummonerTitleInfoPPush({ titleList, summonerInfo }) {
    SummonerTittleModule.Ins.updateAllList(titleList);
    if (summonerInfo) SummonerModule.Ins.updateSummonerInfo(summonerInfo);
  },
}) {}
