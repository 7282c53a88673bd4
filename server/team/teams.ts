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
  own?(player: Player, world: World): Fill<Pick<Info, "sectionId" | "targeted" | "hangUpStartDt">>;
  /** Sections of the boss passed. */
  sectionOf?(team: Team, world: World): number;
  scoreOf?(member: Player, team: Team, world: World): number;
  /** Members have changed. */
  onMembersChange?(team: Team, world: World): void;
  challenge?(session: Session, section: number): Player[];
  claim?(session: Session, section: number): object;
}

export const teamEvents: Partial<Record<Type, TeamEvent>> = {};

const teams = shared("TeamExpedition", (world) => foundAll(world), ({ all }, demo) => {
  for (const team of Object.values(all)) {
    if (!team.members.includes(demo.playerId)) continue;
    team.members = team.members.filter((id) => id !== demo.playerId);
    if (team.leader === demo.playerId) team.leader = team.members[0]!;
    if (!team.members.length) delete all[team.id];
  }
});

/** Residents' teams by place: single ones, a nearly full one, and one for high stages. */
const FOUNDERS: readonly (readonly [from: number, others: number, stage: number])[] = [[4, 1, 0], [10, 2, 0], [20, 1, 20], [31, 0, 55]];

function foundAll(world: World): { nextId: number; all: Record<number, Team> } {
  const all = world.servers.flatMap(({ s_id }) =>
    TEAM_TYPES.flatMap((type) => FOUNDERS.flatMap(([from, others, stage], i) => {
      const members = world.residentsOf(s_id).slice(from, from + 1 + Math.min(others, memberCap(type) - 1)).map(({ playerId }) => playerId);
      return members.length ? newTeam(100 * s_id + 10 * type + i, type, s_id, members, { stage }) : [];
    })),
  );
  return { nextId: 10001, all: Object.fromEntries(all.map((team) => [team.id, team])) };
}

const newTeam = (id: number, type: Type, serverId: number, members: number[], own: Partial<Team> = {}): Team => ({
  id, type, serverId, founder: members[0]!, leader: members[0]!, members, stage: 0, takesAll: false, isPublic: true, applicants: {},
  invited: {}, ...own,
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
  const all = membersOf(team, world);
  const members = all.map((member): Fill<TeamMember_GameDef_S2C> => ({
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
  teamType: type, teamInfo: teamInfo(type, teamOf(player, type, world), world), ...teamEvents[type]?.own?.(player, world),
});

export const applicationsTo = (team: Team, world: World): Fill<ApplyRecord_TeamExpedition_S2C>[] =>
  Object.entries(team.applicants)
    .filter(([, dt]) => world.now - dt <= APPLICATION_SECONDS)
    .sort(([, a], [, b]) => a - b)
    .map(([id, dt]) => ({ member: { baseInfo: baseInfo(world.findPlayer(Number(id)), world) }, dt, teamType: team.type }));

export function ownApplications({ playerId, serverId }: Player, type: Type, world: World): Map<number, number> {
  const asked = allTeams(world, serverId, type).filter(({ applicants }) => playerId in applicants);
  return new Map(asked.map(({ id, applicants }) => [id, applicants[playerId]!]));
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

export function createTeam(player: Player, type: Type, world: World, own: Partial<Team>): Team {
  if (teamOf(player, type, world)) refuse(ErrorCode.BadRequest);
  const state = teams(world);
  const team = newTeam(state.nextId++, type, player.serverId, [player.playerId], own);
  forgetOffers(player, type, world);
  return (state.all[team.id] = team);
}

/** Only leaders start fights, so players who are online come first. */
export function nextLeader(team: Team, world: World): number {
  const members = membersOf(team, world);
  const next = members.find((one) => world.isOnline(one)) ?? members.find((one) => !world.isResident(one)) ?? members[0]!;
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

/** A team without members is dissolved. */
export function dismiss(team: Team, player: Player, world: World): void {
  team.members = team.members.filter((id) => id !== player.playerId);
  if (!team.members.length) {
    dropOffers(team, world);
    delete teams(world).all[team.id];
  } else if (team.leader === player.playerId) team.leader = nextLeader(team, world);
  pushTeam(team, world, player);
}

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
