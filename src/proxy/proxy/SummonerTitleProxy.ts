import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { SummonerTittleModule } from "@/module/summoner/SummonerTittleModule";
import * as SummonerTitleProto from "../proto/SummonerTitleProto";
import { proxy } from "../proxy";

export class SummonerTitleProxy extends proxy("SummonerTitle", SummonerTitleProto, {
  GetSummonerTitleInfoRResponse({ titleList }) {
    SummonerTittleModule.Ins.updateCurTittleList(titleList);
  },

  PutOnSummonerTitleRResponse: (reply) => SummonerTittleModule.Ins.putOnTittleCallBack(reply),

  /** The screen that asked presents the new title itself. */
  ActivateSummonerTitleRResponse: ({ clientReward }) => EntityDataParser.Ins.applyReward(clientReward),

  PushSummonerTitleInfoPPush({ titleList, summonerInfo }) {
    SummonerTittleModule.Ins.updateAllList(titleList);
    if (summonerInfo) SummonerModule.Ins.updateSummonerInfo(summonerInfo);
  },
}) {}
