import type { EventArgs } from "@/extension/eventListener/Listener";
import type { Answer } from "@/module/common/entites/EntityDataParser";
import { type GuildEvent, GuildModule } from "@/module/guild/GuildModule";
import { GuildModuleEventType as Event } from "@/module/guild/GuildModuleEventType";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "../proto/GameDefProto";
import * as GuildProto from "../proto/GuildProto";
import { EGuildOperationType_Guild_Enum as Deed, type GuildUpdateP_Guild_S2C } from "../proto/GuildProto";
import { answer, callBack, proxy } from "../proxy";

/** Takes the guild as it is now, and what that has cost or brought. */
function change(reply: GuildUpdateP_Guild_S2C & Answer, args: EventArgs, event: GuildEvent): void {
  GuildModule.Ins.guildUpdate(reply);
  answer(reply, args);
  GuildModule.Ins.dispatchEvent(event);
}

const changed = (event: GuildEvent) => (reply: GuildUpdateP_Guild_S2C & Answer, args: EventArgs) => change(reply, args, event);

const DEEDS: Partial<Record<number, GuildEvent>> = {
  [Deed.Quit]: Event.GuildOperationQuit, [Deed.AgreeJoin]: Event.GuildOperationAgreeJoin, [Deed.AgreeAll]: Event.GuildOperationAgreeAll,
  [Deed.RejectJoin]: Event.GuildOperationRejectJoin, [Deed.RejectAll]: Event.GuildOperationRejectAll,
  [Deed.TickOut]: Event.GuildOperationTickOut, [Deed.Transfer]: Event.GuildOperationTransfer,
  [Deed.RelieveVice]: Event.GuildOperationRelieveVice,
};

const list = (event: GuildEvent) => ({ guildList }: { guildList?: Iterable<Guild> }): void => {
  GuildModule.Ins.guildList = [...(guildList ?? [])];
  GuildModule.Ins.dispatchEvent(event);
};

export class GuildProxy extends proxy("Guild", GuildProto, {
  GetPlayerGuildRResponse: changed(Event.GetPlayerGuildRResponse),
  GetMemberListRResponse: changed(Event.GetMemberListRResponse),
  GetApplyGuildRResponse: changed(Event.GetApplyGuildRResponse),
  GetApplyListRResponse: changed(Event.GetApplyListRResponse),
  CreateGuildRResponse: changed(Event.CreateGuildRResponse),
  SetNoticeRResponse: changed(Event.SetNoticeRResponse),
  ChangeNameRResponse: changed(Event.ChangeNameRResponse),
  ChangeAvatarRResponse: changed(Event.ChangeAvatarRResponse),
  ModifyRequireRResponse: changed(Event.ModifyRequireRResponse),
  GuildDevoteRResponse: changed(Event.GuildDevoteRResponse),

  /** Sent with its request and the guild that it's about. */
  GuildOperationRResponse(reply, args) {
    const [request, guild] = args as [GuildProto.GuildOperation_Guild_C2S?, Guild?];
    const deed = request?.operationType as Deed;
    change(reply, args, DEEDS[deed] ?? Event.MemberUpdate);
    if (deed === Deed.Join) GuildModule.Ins.dispatchEvent(Event.GuildOperationJoin, guild);
    if (deed === Deed.CancelJoin) GuildModule.Ins.dispatchEvent(Event.GuildOperationCancelJoin, guild);
  },

  GuildUpdatePPush: (message) => GuildModule.Ins.hearUpdate(message),

  GetGuildListRResponse: list(Event.GetGuildListRResponse),
  SearchGuildRResponse: list(Event.SearchGuildRResponse),
  GetGuildActionLogLRResponse: ({ logList }) => GuildModule.Ins.setLog(logList ?? []),
  GuildActionLogPPush: ({ log }) => log && GuildModule.Ins.setLog([...GuildModule.Ins.guildLog, log]),
  GetDailyActNumRewardRResponse(reply, args) {
    answer(reply, args);
    GuildModule.Ins.dispatchEvent(Event.GetDailyActNumRewardRResponse);
  },
  GetGuildMemberListRResponse(reply, args) {
    GuildModule.Ins.dispatchEvent(Event.GetGuildMemberListRResponse);
    callBack(reply, args);
  },
  GetGuildBaseAndMembersRResponse: (reply) => GuildModule.Ins.dispatchEvent(Event.GetGuildBaseAndMembersRResponse, reply),
  SendJoinGuildInvitationRResponse() {},
  GetGuildBaseInfoRResponse() {},
  GetMultiGuildBaseInfosRResponse() {},
}) {}
