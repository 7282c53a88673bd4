import { HangUpLO } from "@/config/hangup";
import { Dictionary } from "@/extension/basecore/Dictionary";
import * as TeamExpeditionProto from "@/proxy/proto/TeamExpeditionProto";
import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { TEAM_TYPES } from "@/rules/team";
import { ErrorCode, refuse } from "../errors";
import { family, limitList } from "../Family";
import { friendsOf } from "../friend/friends";
import { guildOf, membersOf as guildMembers } from "../guild/guilds";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import type { Session } from "../Session";
import { rows } from "../tables";
import {
  admit, allTeams, applicationsTo, apply, canJoin, createTeam, dismiss, dropApplicant, dropInvitation, hasRoom, infoOf, invite,
  ownApplications, pushTeam, type Team, teamEvents, teamInfo, teamOf,
} from "../team/teams";
import "../team/teamLife";

const typeOf = (type: number | undefined): Type => TEAM_TYPES.find((known) => known === type) ?? refuse(ErrorCode.BadRequest);
const ownTeam = ({ player, world }: Session, type: number | undefined): Team =>
  teamOf(player, typeOf(type), world) ?? refuse(ErrorCode.Missing);

/** The team that the player leads. */
function ledTeam(session: Session, type: number | undefined): Team {
  const team = ownTeam(session, type);
  return team.leader === session.player.playerId ? team : refuse(ErrorCode.NoRight);
}

/** Another member of the team. */
function memberOf(team: Team, { player, world }: Session, id: number | undefined): Player {
  return id !== player.playerId && team.members.includes(id ?? 0) ? world.findPlayer(id) : refuse(ErrorCode.Missing);
}

const findTeam = ({ player, world }: Session, type: Type, id: number | undefined): Team =>
  allTeams(world, player.serverId, type).find((team) => team.id === id) ?? refuse(ErrorCode.Missing);

/** An applicant of the team. */
function applicantOf(team: Team, { world }: Session, id = 0): Player {
  return id in team.applicants ? world.findPlayer(id) : refuse(ErrorCode.Missing);
}

/** Players of the same server. */
const neighboursIn = (players: Player[], player: Player): Player[] =>
  players.filter((other) => other !== player && other.serverId === player.serverId);

const friendsNearby = ({ player, world }: Session): Player[] => neighboursIn(friendsOf(player, world), player);

function guildMembersNearby({ player, world }: Session): Player[] {
  const guild = guildOf(player, world);
  return guild ? neighboursIn(guildMembers(guild, world), player) : [];
}

function invitable(session: Session, type: number | undefined, candidates: readonly Player[]): { canInviteList: number[] } {
  const team = ownTeam(session, type);
  return { canInviteList: candidates.filter((other) => canJoin(team, other, session.world)).map(({ playerId }) => playerId) };
}

const lastStage = (): number => rows(HangUpLO).all.at(-1)!.id;

export default family("TeamExpedition", null, TeamExpeditionProto, {
  GetTeamExpeditionInfo({ teamType }, { player, world }) {
    const types = teamType ? [typeOf(teamType)] : TEAM_TYPES;
    const teams = types.flatMap((type) => allTeams(world, player.serverId, type));
    const invitingTeams = teams.filter(({ invited }) => player.playerId in invited);
    return {
      infos: types.map((type) => infoOf(player, type, world)),
      applyRecords: types.map((type) => ({ teamType: type, list: Dictionary.of(ownApplications(player, type, world)) })),
      beInviteTeams: invitingTeams.map((team) => teamInfo(team.type, team, world)),
    };
  },

  GetTeamList({ teamType }, { player, world }) {
    const type = typeOf(teamType);
    const openTeams = allTeams(world, player.serverId, type).filter(
      (team) => team.isPublic && hasRoom(team) && !team.members.includes(player.playerId),
    );
    return { teams: openTeams.map((team) => teamInfo(type, team, world)) };
  },

  CreateTeam({ teamType, hangUpSectionId: stage = 0, isAutoAgree = false, isPublic = false }, { player, world }) {
    const type = typeOf(teamType);
    if (!Number.isInteger(stage) || stage < 0 || stage > lastStage()) refuse(ErrorCode.BadRequest);
    return { team: teamInfo(type, createTeam(player, type, world, { stage, takesAll: isAutoAgree, isPublic }), world) };
  },

  ApplyTeam({ id, teamType, isInvite }, session) {
    const { player, world } = session;
    const team = findTeam(session, typeOf(teamType), id);
    if (!isInvite) apply(team, player, world);
    else if (player.playerId in team.invited) admit(team, player, world);
    else refuse(ErrorCode.Missing);
    return { applyTime: world.now };
  },

  GetApplyRecord: ({ teamType }, session) => ({ records: applicationsTo(ledTeam(session, teamType), session.world) }),

  AgreeMember({ teamType, playerId }, session) {
    const team = ledTeam(session, teamType);
    admit(team, applicantOf(team, session, playerId), session.world);
    return { records: applicationsTo(team, session.world), team: teamInfo(team.type, team, session.world) };
  },

  RefuseMember({ teamType, playerId }, session) {
    const team = ledTeam(session, teamType);
    dropApplicant(team, applicantOf(team, session, playerId), session.world);
    return { records: applicationsTo(team, session.world) };
  },

  QuitTeam: ({ teamType }, session) => dismiss(ownTeam(session, teamType), session.player, session.world),

  TickMember({ teamType, playerId }, session) {
    const team = ledTeam(session, teamType);
    dismiss(team, memberOf(team, session, playerId), session.world);
  },

  RefuseInvite({ teamType, teamId }, session) {
    dropInvitation(findTeam(session, typeOf(teamType), teamId), session.player, session.world);
  },

  ChangeFormation({ teamType, playerIds }, session) {
    const team = ledTeam(session, teamType);
    const ids = limitList(playerIds);
    if (ids.length !== team.members.length || ids.some((id) => !team.members.includes(id))) refuse(ErrorCode.BadRequest);
    team.members = ids;
    pushTeam(team, session.world);
  },

  TransferLeader({ teamType, playerId }, session) {
    const team = ledTeam(session, teamType);
    team.leader = memberOf(team, session, playerId).playerId;
    pushTeam(team, session.world);
    return { team: teamInfo(team.type, team, session.world) };
  },

  GetInviteFriendIds: ({ teamType }, session) => invitable(session, teamType, friendsNearby(session)),
  GetInviteGuildPlayerIds: ({ teamType }, session) => invitable(session, teamType, guildMembersNearby(session)),

  InviteFriend({ teamType, invitePlayerId }, session) {
    const team = ownTeam(session, teamType);
    const guest = [...friendsNearby(session), ...guildMembersNearby(session)].find(({ playerId }) => playerId === invitePlayerId);
    invite(team, guest ?? refuse(ErrorCode.Missing), session.world);
  },

  Challenge({ sectionId = 0 }, session) {
    const { challenge = () => refuse(ErrorCode.ModeClosed) } = teamEvents[Type.TeamBoss] ?? {};
    ledTeam(session, Type.TeamBoss);
    const players = challenge(session, sectionId);
    return { players: players.map((player) => baseInfo(player, session.world)) };
  },

  GetTeamExpeditionRewards({ sectionId = 0 }, session) {
    const { claim = () => refuse(ErrorCode.ModeClosed) } = teamEvents[Type.TeamBoss] ?? {};
    return { clientReward: claim(session, sectionId), info: infoOf(session.player, Type.TeamBoss, session.world) };
  },
});
