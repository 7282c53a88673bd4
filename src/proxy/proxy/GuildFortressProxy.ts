import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { commandsOf } from "@/extension/socket/fields";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { GuildFortressBattleMgr } from "@/module/guildFortress/battle/GuildFortressBattleMgr";
import { GuildFortressModule } from "@/module/guildFortress/GuildFortressModule";
import { GuildFortressModuleEventType as Event } from "@/module/guildFortress/GuildFortressModuleEventType";
import { GuildFortressFightType } from "@/rules/guildFortress/phases";
import { ModuleIds } from "../ModuleIds";
import * as GuildFortressProto from "../proto/GuildFortressProto";
import { proxy } from "../proxy";

/** Error: the building already belongs to the player's guild. */
const OWN_BUILDING = 11612;

/** Replies that contain data even if refused. */
const REPLIES_WITH_DATA = ["CheckInR", "RecoverNLockTeamR", "MoveR", "FightR"] as const;
type ReplyWithData = (typeof REPLIES_WITH_DATA)[number];

function showError(name: ReplyWithData, err = 0): void {
  const { number } = commandsOf(GuildFortressProto).find((command) => command.name === name)!;
  if (err) SocketMgr.Ins.showError(ModuleIds.GuildFortress, number, err);
}

const updateFighter = (name: ReplyWithData) => ({ err, playerInfo }: GuildFortressProto.MoveR_GuildFortress_S2C): void => {
  showError(name, err);
  GuildFortressModule.Ins.updatePlayerInfo(playerInfo);
};

type ReplyEvent = (typeof Event)["GetGuildMembersRResponse" | "GetPreViewInfo" | `GetWarReportInfo${string}` & keyof typeof Event];
/** Returns a handler that raises an event with the reply. */
const raise = (event: ReplyEvent) => (reply: object): void => GuildFortressModule.Ins.dispatchEvent(event, reply);

export class GuildFortressProxy extends proxy("GuildFortress", GuildFortressProto, {
  CheckInInfoRResponse: (reply, [fightType = GuildFortressFightType.None]) =>
    GuildFortressModule.Ins.updateCheckInInfo(reply, fightType as GuildFortressFightType),
  GetGuildMembersRResponse: raise(Event.GetGuildMembersRResponse),
  CheckInRResponse({ err, isCheckIn }) {
    showError("CheckInR", err);
    GuildFortressModule.Ins.isGuildRegister = !!isCheckIn;
    if (isCheckIn && !err) PopMgr.Ins.show(i18n("报名成功"));
  },
  SetAutoCheckInRResponse({ isAutoCheckIn }) {
    GuildFortressModule.Ins.autoCheckInState = isAutoCheckIn;
    // During sign-up the setting also counts for today, so the status is requested again.
    GuildFortressModule.Ins.getCurGameCheckInInfo();
    if (isAutoCheckIn) PopMgr.Ins.show(i18n("报名开始时将自动为您的联盟报名"));
  },
  GetRoundTimeRResponse: (reply) => GuildFortressModule.Ins.updateRoundInfo(reply),
  GetWarFieldsInfoRResponse: (reply) => GuildFortressModule.Ins.updateWarFieldInfo(reply),

  RecoverNLockTeamRResponse: updateFighter("RecoverNLockTeamR"),
  MoveRResponse: updateFighter("MoveR"),
  /** The request passes the building's id if a building was attacked. */
  FightRResponse({ err, playerInfo }, [buildId]) {
    if (err === OWN_BUILDING) {
      PopMgr.Ins.show(i18n("当前建筑已被您的联盟占领，无法攻击"));
      if (typeof buildId === "number") GuildFortressBattleMgr.Ins.forceUpdateBuildHp(buildId);
    } else showError("FightR", err);
    GuildFortressBattleMgr.Ins.callFight = false;
    GuildFortressModule.Ins.updatePlayerInfo(playerInfo);
  },
  RecoverNowRResponse: (reply) => GuildFortressModule.Ins.updatePlayerInfo(reply.info),
  MoveSpeedUpRResponse(reply) {
    GuildFortressModule.Ins.updatePlayerInfo(reply.info);
    const [cost] = GuildFortressModule.Ins.speedUpCost;
    if (!cost) return;
    const [type, code, num] = cost;
    const item = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code);
    if (item) PopMgr.Ins.show(i18n`加速成功，消耗${item.name}*${num}`);
  },
  SuicideRResponse: ({ info }) => GuildFortressModule.Ins.updatePlayerInfo(info),
  DieEndPPush: ({ info }) => GuildFortressModule.Ins.updatePlayerInfo(info),
  MemberStateBroadcastPPush: ({ member }) => GuildFortressModule.Ins.updatePlayerInfo(member),
  GetWarfieldMembersRResponse({ infos }) {
    for (const [, member] of infos ?? []) GuildFortressModule.Ins.updatePlayerInfo(member);
  },
  GetGridInfoRResponse: ({ info }) => GuildFortressModule.Ins.updateGridInfo(info),
  BroadcastGridInfoPPush: ({ info }) => GuildFortressModule.Ins.updateGridInfo(info),
  ContinueKillBroadcastPPush: (push) => GuildFortressModule.Ins.onContinueKillBroadcastPPush(push),
  ShutdownBroadcastPPush: (push) => GuildFortressModule.Ins.onShutdownBroadcastPPush(push),
  GuildDefeatedPPush: (push) => GuildFortressModule.Ins.onGuildDefeatedPPush(push),
  WarfieldActivityEndPPush: (push) => GuildFortressModule.Ins.onWarfieldActivityEndPPush(push),

  /** The request passes the round, the leaderboard and a callback. */
  GetRankInfoRResponse(reply, [gameId, rankType, callback]) {
    GuildFortressModule.Ins.updateRankData(gameId as number, rankType as number, reply, callback);
  },
  GuildMemberFightRecordRResponse: raise(Event.GetWarReportInfoList),
  HistoryGuildMemberFightRecordRResponse: raise(Event.GetWarReportInfoListHistory),
  GetPersonalFightRecordRResponse: raise(Event.GetWarReportInfoPerson),
  GetHistoryWinnersRResponse: raise(Event.GetPreViewInfo),
}, { receiveErr: REPLIES_WITH_DATA }) {}
