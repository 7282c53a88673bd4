import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { SummonerSkinModule } from "@/module/summoner/SummonerSkinModule";
import * as SummonerDermaProto from "../proto/SummonerDermaProto";
import { callBack, proxy } from "../proxy";

export class SummonerDermaProxy extends proxy("SummonerDerma", SummonerDermaProto, {
  GetSummonerDermaInfoRResponse({ dermaList, historyList, handbookList }) {
    SummonerSkinModule.Ins.updateSkins(dermaList);
    SummonerSkinModule.Ins.updateHistory(historyList);
    SummonerSkinModule.Ins.receive(handbookList);
  },

  PutOnSummonerDermaRResponse(reply, args) {
    if (reply.summonerInfo) SummonerModule.Ins.updateSummonerInfo(reply.summonerInfo);
    SummonerSkinModule.Ins.putOn(reply.summonerInfo?.dermaCode);
    callBack(reply, args);
  },

  /** The new skin is introduced by who asked for it. */
  ActivateSummonerDermaRResponse(reply, args) {
    EntityDataParser.Ins.handleClientRewardAndCost(reply.clientReward, reply.clientCost, false);
    callBack(reply, args);
  },

  ActivateSummonerDermaHandbookRResponse(reply, args) {
    if (reply.code) SummonerSkinModule.Ins.receive([reply.code]);
    callBack(reply, args);
  },

  SummonerDermaHistoryListPPush({ historyList }) {
    SummonerSkinModule.Ins.updateHistory(historyList);
  },
}) {}
