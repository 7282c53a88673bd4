import { GuildModule } from "@/module/guild/GuildModule";
import { GuildModuleEventType as Event } from "@/module/guild/GuildModuleEventType";
import * as GuildTranscriptProto from "../proto/GuildTranscriptProto";
import { proxy } from "../proxy";

export class GuildTranscriptProxy extends proxy("GuildTranscript", GuildTranscriptProto, {
  GetGuildTranscriptInfoRResponse({ info }) {
    GuildModule.Ins.guildTranscriptInfo = info;
  },
  /** The request passes the boss's id. */
  GetGuildTranscriptDetailInfoRResponse: ({ detailInfo }, [, id]) => GuildModule.Ins.setBossInfo(detailInfo, id as number | undefined),
  GuildTranscriptInfoPPush({ info, detailInfo }) {
    GuildModule.Ins.setBossInfo(detailInfo);
    GuildModule.Ins.guildTranscriptInfo = info;
  },
  ChallengeGuildTranscriptRResponse({ info, clientReward }, [options]) {
    GuildModule.Ins.onChallenged(info, clientReward);
    if (!info) this.GetGuildTranscriptInfoRequest();
    if ((options as { watchAd?: boolean } | undefined)?.watchAd) GuildModule.Ins.dispatchEvent(Event.GuildTranscriptBossAdvCallBack);
  },
}) {}
