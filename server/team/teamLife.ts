import { APPLICATION_SECONDS, memberCap } from "@/rules/team";
import { every } from "../calendar";
import { randomOf } from "../chance";
import type { Player } from "../Player";
import type { World } from "../World";
import { admit, allTeams, apply, canJoin, dropApplicant, dropInvitation, invite, nextLeader, pushTeam, type Team, teamOf } from "./teams";

/** Seconds until a resident answers. */
const ANSWER_SECONDS = 5;
/** One in so many says no. */
const STUBBORN = 9;

const isStubborn = ({ playerId }: Player): boolean => playerId % STUBBORN === 0;
/** The players whose application or invitation, by its time, is old enough for an answer. */
const waitingPlayers = (times: Record<number, number>, world: World): Player[] =>
  Object.entries(times).filter(([_id, dt]) => dt + ANSWER_SECONDS <= world.now).map(([id]) => world.findPlayer(Number(id)));
const hasPlayer = ({ members }: Team, world: World): boolean => members.some((id) => !world.isResident(world.findPlayer(id)));

/** Whether a team has room for a resident besides its open invitations. An invited resident only leaves room for invited players. */
function hasSpareRoom({ invited, members, type }: Team, world: World, { isInvited }: { isInvited: boolean }): boolean {
  const invitations = Object.entries(invited).filter(([id, dt]) => {
    if (isInvited && world.isResident(world.findPlayer(Number(id)))) return false;
    return world.now - dt < APPLICATION_SECONDS;
  });
  return members.length + invitations.length < memberCap(type);
}

/** Residents answer applications and invitations. If a player makes one the leader, they pass that on. */
every(2, (world, serverId) => {
  for (const team of allTeams(world, serverId)) {
    const captain = world.findPlayer(team.leader);
    if (world.isResident(captain) && hasPlayer(team, world)) {
      team.leader = nextLeader(team, world);
      pushTeam(team, world);
    } else if (world.isResident(captain)) {
      for (const applicant of waitingPlayers(team.applicants, world)) {
        if (!isStubborn(captain) && canJoin(team, applicant, world)) admit(team, applicant, world);
        else dropApplicant(team, applicant, world);
      }
    }
    for (const guest of waitingPlayers(team.invited, world)) {
      if (!world.isResident(guest)) continue;
      if (isStubborn(guest) || !canJoin(team, guest, world)) dropInvitation(team, guest, world);
      else if (hasSpareRoom(team, world, { isInvited: true })) admit(team, guest, world);
    }
  }
});

/** Now and then residents apply to players' teams, or invite players. */
every(20, (world, serverId) => {
  const teams = allTeams(world, serverId);
  for (const team of teams) {
    if (!team.isPublic || !hasSpareRoom(team, world, { isInvited: false }) || !hasPlayer(team, world)) continue;
    if (Object.values(team.applicants).some((dt) => world.now - dt < APPLICATION_SECONDS)) continue;
    const candidates = world.residentsOf(serverId).filter((resident) => canJoin(team, resident, world));
    if (candidates.length) apply(team, randomOf(candidates), world);
  }
  const players = world.players.filter((player) => player.serverId === serverId && world.isOnline(player));
  for (const player of players) {
    const residentTeams = teams.filter((team) => !hasPlayer(team, world) && !teamOf(player, team.type, world));
    if (residentTeams.some(({ invited }) => player.playerId in invited)) continue;
    const openTeams = residentTeams.filter((team) => canJoin(team, player, world));
    if (openTeams.length) invite(randomOf(openTeams), player, world);
  }
});
