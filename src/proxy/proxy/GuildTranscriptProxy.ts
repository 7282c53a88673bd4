import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { GuildModule } from "@/module/guild/GuildModule";
import { GuildModuleEventType as Event } from "@/module/guild/GuildModuleEventType";
import * as GuildTranscriptProto from "../proto/GuildTranscriptProto";
import { callBack, proxy } from "../proxy";

export class GuildTranscriptProxy extends proxy("GuildTranscript", GuildTranscriptProto, {
  GetGuildTranscriptInfoRResponse({ info }) {
    GuildModule.Ins.guildTranscriptInfo = info;
  },
  GetGuildTranscriptDetailInfoRResponse(reply, args) {
    GuildModule.Ins.setBossInfo(reply.detailInfo);
    callBack(reply, args);
  },
  GuildTranscriptInfoPPush({ info, detailInfo }) {
    GuildModule.Ins.setBossInfo(detailInfo);
    GuildModule.Ins.guildTranscriptInfo = info;
  },
  ChallengeGuildTranscriptRResponse({ info, clientCost, clientReward }, [about]) {
    EntityDataParser.Ins.handleClientRewardAndCost(undefined, clientCost);
    GuildModule.Ins.onChallenged(info, clientReward);
    if ((about as { watchAd?: boolean } | undefined)?.watchAd) GuildModule.Ins.dispatchEvent(Event.GuildTranscriptBossAdvCallBack);
  },
}) {}
