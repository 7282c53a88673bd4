import { Outcome } from "@/extension/socket/SentRequest";
import { SummonerModule, SummonerModuleEventType as Event } from "@/module/summoner/SummonerModule";
import type { Summoner_GameDef_S2C } from "../proto/GameDefProto";
import * as SummonerProto from "../proto/SummonerProto";
import { proxy } from "../proxy";

function update(reply: { summonerInfo?: Summoner_GameDef_S2C }): void {
  if (reply.summonerInfo) SummonerModule.Ins.updateSummonerInfo(reply.summonerInfo);
}

/** Updates the trainer, or asks for him if the reply merely confirms. Then raises events. */
function updateByReply(reply: { summonerInfo?: Summoner_GameDef_S2C }, events: Event[] = []): void {
  const raise = (): void => {
    for (const event of events) SummonerModule.Ins.dispatchEvent(event);
  };
  update(reply);
  if (reply.summonerInfo) return raise();
  SummonerProxy.Ins.GetSummonerInfoRequest().whenEnded((outcome) => {
    if (outcome === Outcome.Reply) raise();
  });
}

export class SummonerProxy extends proxy("Summoner", SummonerProto, {
  GetSummonerInfoRResponse: update,
  UpGradeSummonerRResponse: (reply) => updateByReply(reply),
  UpSectionSummonerRResponse: (reply) => updateByReply(reply),
  ActivateDestinyRResponse: (reply) => updateByReply(reply, [Event.ActivateDestinyRResponse]),
  ChangeDestinyFormationRResponse: (reply) =>
    updateByReply(reply, [Event.SummonerBattleSkillUpdate, Event.ChangeDestinyFormationRResponse]),
}) {}
