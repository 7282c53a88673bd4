import type { EventArgs } from "@/extension/eventListener/Listener";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { SummonerModule, SummonerModuleEventType } from "@/module/summoner/SummonerModule";
import type { SClientCost_GameDef_S2C, Summoner_GameDef_S2C } from "../proto/GameDefProto";
import * as SummonerProto from "../proto/SummonerProto";
import { callBack, proxy } from "../proxy";

/** Applies an upgrade, then tells who waits for it. */
function upgrade(reply: { clientCost?: SClientCost_GameDef_S2C; summonerInfo?: Summoner_GameDef_S2C }, args: EventArgs): void {
  EntityDataParser.Ins.handleClientRewardAndCost(undefined, reply.clientCost);
  if (reply.summonerInfo) SummonerModule.Ins.updateSummonerInfo(reply.summonerInfo);
  callBack(reply, args);
}

export class SummonerProxy extends proxy("Summoner", SummonerProto, {
  GetSummonerInfoRResponse: upgrade,
  UpGradeSummonerRResponse: upgrade,
  UpSectionSummonerRResponse: upgrade,
  ActivateDestinyRResponse(reply, args) {
    upgrade(reply, args);
    SummonerModule.Ins.dispatchEvent(SummonerModuleEventType.ActivateDestinyRResponse);
  },
  ChangeDestinyFormationRResponse(reply, args) {
    upgrade(reply, args);
    SummonerModule.Ins.dispatchEvent(SummonerModuleEventType.SummonerBattleSkillUpdate);
    SummonerModule.Ins.dispatchEvent(SummonerModuleEventType.ChangeDestinyFormationRResponse);
  },
}) {}
