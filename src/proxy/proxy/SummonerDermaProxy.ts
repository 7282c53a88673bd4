import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { SummonerSkinModule } from "@/module/summoner/SummonerSkinModule";
import * as SummonerDermaProto from "../proto/SummonerDermaProto";
import { proxy } from "../proxy";
import { SummonerProxy } from "./SummonerProxy";

export class SummonerDermaProxy extends proxy("SummonerDerma", SummonerDermaProto, {
  GetSummonerDermaInfoRResponse({ dermaList, historyList, handbookList }) {
    SummonerSkinModule.Ins.updateSkins(dermaList);
    SummonerSkinModule.Ins.updateHistory(historyList);
    SummonerSkinModule.Ins.markClaimed(handbookList);
  },

  PutOnSummonerDermaRResponse({ summonerInfo }) {
    const notify = (): void => SummonerSkinModule.Ins.notifyPutOn(SummonerModule.Ins.info?.dermaCode);
    if (!summonerInfo) return void SummonerProxy.Ins.GetSummonerInfoRequest().whenEnded(notify);
    SummonerModule.Ins.updateSummonerInfo(summonerInfo);
    notify();
  },

  /** The screen that asked presents the new skin itself. */
  ActivateSummonerDermaRResponse: ({ clientReward }) => EntityDataParser.Ins.applyReward(clientReward),

  ActivateSummonerDermaHandbookRResponse({ code }) {
    if (code) SummonerSkinModule.Ins.markClaimed([code]);
    else this.GetSummonerDermaInfoRequest();
  },

  SummonerDermaHistoryListPPush({ historyList }) {
    SummonerSkinModule.Ins.updateHistory(historyList);
  },
}) {}
