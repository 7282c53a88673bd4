import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import type { TeamMember_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import {
  type ApplyRecord_TeamExpedition_S2C, ApplyRecordP_TeamExpedition_S2C, BeInviteFriendP_TeamExpedition_S2C,
  ClearApplyRecordP_TeamExpedition_S2C, PlayerApplyListInfoP_TeamExpedition_S2C, PlayerRemoveBeInviteTeamIdP_TeamExpedition_S2C,
  type TeamExpeditionInfo_TeamExpedition_S2C as Info, TeamExpeditionInfoP_TeamExpedition_S2C,
  type TeamInfo_TeamExpedition_S2C as TeamInfo, type TeamType_TeamExpedition_Enum as Type,
} from "@/proxy/proto/TeamExpeditionProto";
import { APPLICATION_SECONDS, memberCap, TEAM_TYPES } from "@/rules/team";
import { ErrorCode, refuse } from "../errors";
import { hangUp } from "../modes/hangUp";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import type { Session } from "../Session";
import { shared } from "../shared";
import type { World } from "../World";

export interface Team {
  id: number;
  type: Type;
  serverId: number;
  founder: number;
  members: number[];
  /** The member whose name the team has. */
  leader: number;
  /** The stage that members must have reached; 0 for none. */
  stage: number;
  takesAll: boolean;
  isPublic: boolean;
  /** Times of applications and invitations, by player. */
  applicants: Record<number, number>;
  invited: Record<number, number>;
}

/** What an event adds to its teams and players. */
export interface TeamEvent {
  isRunningFor(player: Player, world: World): boolean;
  ownInfo?(player: Player, world: World): Fill<Pick<Info, "sectionId" | "targeted" | "hangUpStartDt">>;
  /** Sections of the boss passed. */
  sectionOf?(team: Team, world: World): number;
  scoreOf?(member: Player, team: Team, world: World): number;
  /** Members have changed. */
  onMembersChange?(team: Team, world: World): void;
  challenge?(session: Session, section: number): Player[];
  claim?(session: Session, section: number): object;
}

export const teamEvents: Partial<Record<Type, TeamEvent>> = {};

/** At each start, the demo account is without a team. */
const teams = shared("TeamExpedition", (world) => foundAll(world), ({ all }, demo) => {
  for (const team of Object.values(all)) {
    if (!team.members.includes(demo.playerId)) continue;
    team.members = team.members.filter((id) => id !== demo.playerId);
    if (team.leader === demo.playerId) team.leader = team.members[0]!;
    if (!team.members.length) delete all[team.id];
  }
});

/** Residents' teams by place: single ones, a nearly full one, and one for high stages. */
const FOUNDERS = [
  { from: 4, others: 1, stage: 0 },
  { from: 10, others: 2, stage: 0 },
  { from: 20, others: 1, stage: 20 },
  { from: 31, others: 0, stage: 55 },
];

function foundAll(world: World): { nextId: number; all: Record<number, Team> } {
  const all: Record<number, Team> = {};
  for (const { s_id } of world.servers) {
    for (const type of TEAM_TYPES) {
      for (const [index, { from, others, stage }] of FOUNDERS.entries()) {
        const size = Math.min(1 + others, memberCap(type));
        const members = world.residentsOf(s_id).slice(from, from + size).map(({ playerId }) => playerId);
        const id = 100 * s_id + 10 * type + index;
        if (members.length) all[id] = newTeam(id, type, s_id, members, { stage });
      }
    }
  }
  return { nextId: 10001, all };
}

const newTeam = (id: number, type: Type, serverId: number, members: number[], fields: Partial<Team>): Team => ({
  id, type, serverId, founder: members[0]!, leader: members[0]!, members, stage: 0, takesAll: false, isPublic: true, applicants: {},
  invited: {}, ...fields,
});

export const allTeams = (world: World, serverId: number, type?: Type): Team[] =>
  Object.values(teams(world).all).filter((team) => team.serverId === serverId && (!type || team.type === type));

export const teamOf = ({ playerId, serverId }: Player, type: Type, world: World): Team | undefined =>
  allTeams(world, serverId, type).find(({ members }) => members.includes(playerId));

export const membersOf = ({ members }: Team, world: World): Player[] => members.map((id) => world.findPlayer(id));
export const hasRoom = ({ members, type }: Team): boolean => members.length < memberCap(type);
export const canJoin = (team: Team, player: Player, world: World): boolean =>
  hasRoom(team) && !teamOf(player, team.type, world) && hangUp(player).sectionId >= team.stage &&
  (world.isResident(player) || !!teamEvents[team.type]?.isRunningFor(player, world));

// For clients

export function teamInfo(type: Type, team: Team | undefined, world: World): Fill<TeamInfo> {
  if (!team) return { teamType: type };
  const event = teamEvents[type];
  const members = membersOf(team, world).map((member): Fill<TeamMember_GameDef_S2C> => ({
    baseInfo: baseInfo(member, world), key: event?.scoreOf?.(member, team, world) ?? 0,
  }));
  const { id, serverId, leader, stage, takesAll } = team;
  return {
    teamType: type,
    team: { id, name: world.findPlayer(leader).name, leader, members, serverId, isAutoAgree: takesAll, hangUpSectionId: stage },
    sectionId: event?.sectionOf?.(team, world) ?? 0,
  };
}

export const infoOf = (player: Player, type: Type, world: World): Fill<Info> => ({
  teamType: type, teamInfo: teamInfo(type, teamOf(player, type, world), world), ...teamEvents[type]?.ownInfo?.(player, world),
});

export const applicationsTo = (team: Team, world: World): Fill<ApplyRecord_TeamExpedition_S2C>[] =>
  Object.entries(team.applicants)
    .filter(([_id, dt]) => world.now - dt <= APPLICATION_SECONDS)
    .sort(([_idA, a], [_idB, b]) => a - b)
    .map(([id, dt]) => ({ member: { baseInfo: baseInfo(world.findPlayer(Number(id)), world) }, dt, teamType: team.type }));

/** Times of a player's applications, by team. */
export function ownApplications({ playerId, serverId }: Player, type: Type, world: World): Map<number, number> {
  const teams = allTeams(world, serverId, type).filter(({ applicants }) => playerId in applicants);
  return new Map(teams.map(({ id, applicants }) => [id, applicants[playerId]!]));
}

/** Updates members who are online. */
export function pushTeamTo(players: readonly Player[], type: Type, world: World): void {
  for (const player of players) {
    if (world.isOnline(player)) world.push(player, TeamExpeditionInfoP_TeamExpedition_S2C, { info: infoOf(player, type, world) });
  }
}

/** Tells members a player's new name. */
export function tellTeams({ playerId, serverId }: Player, world: World): void {
  for (const team of allTeams(world, serverId)) {
    if (team.members.includes(playerId)) pushTeamTo(membersOf(team, world), team.type, world);
  }
}

// Changes

export function createTeam(player: Player, type: Type, world: World, fields: Partial<Team>): Team {
  if (teamOf(player, type, world)) refuse(ErrorCode.BadRequest);
  const state = teams(world);
  const team = newTeam(state.nextId, type, player.serverId, [player.playerId], fields);
  state.nextId++;
  forgetOffers(player, type, world);
  state.all[team.id] = team;
  return team;
}

/** Only leaders start fights, so players who are online come first. */
export function nextLeader(team: Team, world: World): number {
  const members = membersOf(team, world);
  const next = members.find((member) => world.isOnline(member)) ?? members.find((member) => !world.isResident(member)) ?? members[0]!;
  return next.playerId;
}

export function admit(team: Team, player: Player, world: World): void {
  if (!canJoin(team, player, world)) refuse(ErrorCode.NotReached);
  forgetOffers(player, team.type, world);
  team.members.push(player.playerId);
  if (world.isResident(world.findPlayer(team.leader))) team.leader = nextLeader(team, world);
  if (!hasRoom(team)) dropOffers(team, world);
  pushTeam(team, world);
}

/** Removes a member. A team without members is dissolved. */
export function dismiss(team: Team, player: Player, world: World): void {
  team.members = team.members.filter((id) => id !== player.playerId);
  if (!team.members.length) {
    dropOffers(team, world);
    delete teams(world).all[team.id];
  } else if (team.leader === player.playerId) team.leader = nextLeader(team, world);
  pushTeam(team, world, player);
}

/** Updates the members, and also some other players. */
export function pushTeam(team: Team, world: World, ...others: Player[]): void {
  teamEvents[team.type]?.onMembersChange?.(team, world);
  pushTeamTo([...membersOf(team, world), ...others], team.type, world);
}

export function apply(team: Team, player: Player, world: World): void {
  if (!canJoin(team, player, world)) refuse(ErrorCode.NotReached);
  if (world.now - (team.applicants[player.playerId] ?? -Infinity) < APPLICATION_SECONDS) refuse(ErrorCode.Limit);
  if (team.takesAll) return admit(team, player, world);
  team.applicants[player.playerId] = world.now;
  const record = { member: { baseInfo: baseInfo(player, world) }, dt: world.now, teamType: team.type };
  world.push(world.findPlayer(team.leader), ApplyRecordP_TeamExpedition_S2C, { record });
}

export function invite(team: Team, player: Player, world: World): void {
  if (!canJoin(team, player, world)) refuse(ErrorCode.NotReached);
  team.invited[player.playerId] = world.now;
  world.push(player, BeInviteFriendP_TeamExpedition_S2C, { team: teamInfo(team.type, team, world) });
}

/** Removes an application. */
export function dropApplicant(team: Team, player: Player, world: World): void {
  if (!(player.playerId in team.applicants)) return;
  delete team.applicants[player.playerId];
  const { type: teamType } = team;
  world.push(world.findPlayer(team.leader), ClearApplyRecordP_TeamExpedition_S2C, { teamType, playerId: player.playerId });
  const applyRecord = { teamType, list: Dictionary.of(ownApplications(player, teamType, world)) };
  world.push(player, PlayerApplyListInfoP_TeamExpedition_S2C, { applyRecord });
}

export function dropInvitation(team: Team, player: Player, world: World): void {
  if (!(player.playerId in team.invited)) return;
  delete team.invited[player.playerId];
  world.push(player, PlayerRemoveBeInviteTeamIdP_TeamExpedition_S2C, { teamType: team.type, beInviteTeamId: team.id });
}

function dropOffers(team: Team, world: World): void {
  for (const id of Object.keys(team.applicants)) dropApplicant(team, world.findPlayer(Number(id)), world);
  for (const id of Object.keys(team.invited)) dropInvitation(team, world.findPlayer(Number(id)), world);
}

/** Drops a player's applications and invitations. */
function forgetOffers(player: Player, type: Type, world: World): void {
  for (const team of allTeams(world, player.serverId, type)) {
    dropApplicant(team, player, world);
    dropInvitation(team, player, world);
  }
}
