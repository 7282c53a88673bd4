import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { SummonerSkinModule } from "@/module/summoner/SummonerSkinModule";
import * as SummonerDermaProto from "../proto/SummonerDermaProto";
import { proxy } from "../proxy";

export class SummonerDermaProxy extends proxy("SummonerDerma", SummonerDermaProto, {
  GetSummonerDermaInfoRResponse({ dermaList, historyList, handbookList }) {
    SummonerSkinModule.Ins.updateSkins(dermaList);
    SummonerSkinModule.Ins.updateHistory(historyList);
    SummonerSkinModule.Ins.markClaimed(handbookList);
  },

  PutOnSummonerDermaRResponse(reply) {
    if (reply.summonerInfo) SummonerModule.Ins.updateSummonerInfo(reply.summonerInfo);
    SummonerSkinModule.Ins.notifyPutOn(reply.summonerInfo?.dermaCode);
  },

  /** The screen that asked presents the new skin itself. */
  ActivateSummonerDermaRResponse: ({ clientReward }) => EntityDataParser.Ins.applyReward(clientReward),

  ActivateSummonerDermaHandbookRResponse(reply) {
    if (reply.code) SummonerSkinModule.Ins.markClaimed([reply.code]);
  },

  SummonerDermaHistoryListPPush({ historyList }) {
    SummonerSkinModule.Ins.updateHistory(historyList);
  },
}) {}
