import { GuildModule } from "@/module/guild/GuildModule";
import { type GuildEvent, GuildModuleEventType as Event } from "@/module/guild/GuildModuleEventType";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "../proto/GameDefProto";
import * as GuildProto from "../proto/GuildProto";
import { EGuildOperationType_Guild_Enum as Operation, type GuildUpdateP_Guild_S2C } from "../proto/GuildProto";
import { proxy } from "../proxy";

/** Returns a handler that updates the guild, or asks for it if the reply lacks it, and raises an event. */
const updateGuild = (event: GuildEvent) => (reply: GuildUpdateP_Guild_S2C): void => {
  if (reply.playerGuild) GuildModule.Ins.guildUpdate(reply);
  else GuildModule.Ins.getGuildBaseInfo();
  GuildModule.Ins.dispatchEvent(event);
};

/** Returns a handler for a list, which some servers send without the rest. */
const updatePart = (event: GuildEvent, part: "memberList" | "applyList" | "guildIds") => (reply: GuildUpdateP_Guild_S2C): void => {
  GuildModule.Ins.guildUpdate(reply.playerGuild ? reply : { ...GuildModule.Ins.lastUpdate, [part]: reply[part] });
  GuildModule.Ins.dispatchEvent(event);
};

/** The event for each operation on members. */
const OPERATION_EVENTS: Partial<Record<number, GuildEvent>> = {
  [Operation.Quit]: Event.GuildOperationQuit,
  [Operation.AgreeJoin]: Event.GuildOperationAgreeJoin,
  [Operation.AgreeAll]: Event.GuildOperationAgreeAll,
  [Operation.RejectJoin]: Event.GuildOperationRejectJoin,
  [Operation.RejectAll]: Event.GuildOperationRejectAll,
  [Operation.TickOut]: Event.GuildOperationTickOut,
  [Operation.Transfer]: Event.GuildOperationTransfer,
  [Operation.RelieveVice]: Event.GuildOperationRelieveVice,
};

const updateList = (event: GuildEvent) => ({ guildList }: { guildList?: Iterable<Guild> }): void => {
  GuildModule.Ins.guildList = [...(guildList ?? [])];
  GuildModule.Ins.dispatchEvent(event);
};

export class GuildProxy extends proxy("Guild", GuildProto, {
  GetPlayerGuildRResponse(reply) {
    GuildModule.Ins.guildUpdate(reply);
    GuildModule.Ins.dispatchEvent(Event.GetPlayerGuildRResponse);
    // Asks for the lists if the reply comes without them.
    const { playerGuild, memberList, guildIds } = reply;
    if (!playerGuild || memberList || guildIds) return;
    if (!playerGuild.guildId) this.GetApplyGuildRequest();
    else {
      this.GetMemberListRequest();
      if (GuildModule.Ins.hasPermission("applicants")) this.GetApplyListRequest();
    }
  },
  GetMemberListRResponse: updatePart(Event.GetMemberListRResponse, "memberList"),
  GetApplyGuildRResponse: updatePart(Event.GetApplyGuildRResponse, "guildIds"),
  GetApplyListRResponse: updatePart(Event.GetApplyListRResponse, "applyList"),
  CreateGuildRResponse: updateGuild(Event.CreateGuildRResponse),
  SetNoticeRResponse: updateGuild(Event.SetNoticeRResponse),
  ChangeNameRResponse: updateGuild(Event.ChangeNameRResponse),
  ChangeAvatarRResponse: updateGuild(Event.ChangeAvatarRResponse),
  ModifyRequireRResponse: updateGuild(Event.ModifyRequireRResponse),

  GuildDevoteRResponse(reply) {
    GuildModule.Ins.onSignedIn();
    updateGuild(Event.GuildDevoteRResponse)(reply);
  },

  /** The request passes its own message and the guild concerned. */
  GuildOperationRResponse(reply, args) {
    const [request, guild] = args as [GuildProto.GuildOperation_Guild_C2S?, Guild?];
    const operation = request?.operationType as Operation;
    updateGuild(OPERATION_EVENTS[operation] ?? Event.MemberUpdate)(reply);
    if (operation === Operation.Join) GuildModule.Ins.dispatchEvent(Event.GuildOperationJoin, guild);
    if (operation === Operation.CancelJoin) GuildModule.Ins.dispatchEvent(Event.GuildOperationCancelJoin, guild);
  },

  GuildUpdatePPush: (message) => GuildModule.Ins.onUpdatePush(message),

  GetGuildListRResponse: updateList(Event.GetGuildListRResponse),
  SearchGuildRResponse: updateList(Event.SearchGuildRResponse),
  GetGuildActionLogLRResponse: ({ logList }) => GuildModule.Ins.setLog(logList ?? []),
  GuildActionLogPPush: ({ log }) => log && GuildModule.Ins.setLog([...GuildModule.Ins.guildLog, log]),
  GetDailyActNumRewardRResponse: () => GuildModule.Ins.dispatchEvent(Event.GetDailyActNumRewardRResponse),
  GetGuildMemberListRResponse: () => GuildModule.Ins.dispatchEvent(Event.GetGuildMemberListRResponse),
  GetGuildBaseAndMembersRResponse: (reply) => GuildModule.Ins.dispatchEvent(Event.GetGuildBaseAndMembersRResponse, reply),
}) {}
