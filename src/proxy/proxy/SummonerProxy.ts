import { SummonerModule, SummonerModuleEventType } from "@/module/summoner/SummonerModule";
import type { Summoner_GameDef_S2C } from "../proto/GameDefProto";
import * as SummonerProto from "../proto/SummonerProto";
import { proxy } from "../proxy";

function update(reply: { summonerInfo?: Summoner_GameDef_S2C }): void {
  if (reply.summonerInfo) SummonerModule.Ins.updateSummonerInfo(reply.summonerInfo);
}

export class SummonerProxy extends proxy("Summoner", SummonerProto, {
  GetSummonerInfoRResponse: update,
  UpGradeSummonerRResponse: update,
  UpSectionSummonerRResponse: update,
  ActivateDestinyRResponse(reply) {
    update(reply);
    SummonerModule.Ins.dispatchEvent(SummonerModuleEventType.ActivateDestinyRResponse);
  },
  ChangeDestinyFormationRResponse(reply) {
    update(reply);
    SummonerModule.Ins.dispatchEvent(SummonerModuleEventType.SummonerBattleSkillUpdate);
    SummonerModule.Ins.dispatchEvent(SummonerModuleEventType.ChangeDestinyFormationRResponse);
  },
}) {}
