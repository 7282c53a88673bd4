import { APPLICATION_SECONDS, memberCap } from "@/rules/team";
import { every } from "../calendar";
import { randomOf } from "../chance";
import type { Player } from "../Player";
import type { World } from "../World";
import { admit, allTeams, apply, canJoin, dropApplicant, dropInvitation, invite, nextLeader, pushTeam, type Team, teamOf } from "./teams";

/** Seconds until a resident answers. */
const PATIENCE = 5;
/** One in so many says no. */
const STUBBORN = 9;

const isStubborn = ({ playerId }: Player): boolean => playerId % STUBBORN === 0;
const due = (asked: Record<number, number>, world: World): Player[] =>
  Object.entries(asked).filter(([, dt]) => dt + PATIENCE <= world.now).map(([id]) => world.findPlayer(Number(id)));
const hasPlayer = ({ members }: Team, world: World): boolean => members.some((id) => !world.isResident(world.findPlayer(id)));

/** Counts open invitations as members; for an invited resident only those of players. */
function hasSpare({ invited, members, type }: Team, world: World, isInvited: boolean): boolean {
  const isOpen = ([id, dt]: [string, number]): boolean =>
    world.now - dt < APPLICATION_SECONDS && !(isInvited && world.isResident(world.findPlayer(Number(id))));
  return members.length + Object.entries(invited).filter(isOpen).length < memberCap(type);
}

/** Residents answer applications and invitations. If a player makes one the leader, they pass that on. */
every(2, (world, serverId) => {
  for (const team of allTeams(world, serverId)) {
    const captain = world.findPlayer(team.leader);
    if (world.isResident(captain) && hasPlayer(team, world)) {
      team.leader = nextLeader(team, world);
      pushTeam(team, world);
    } else if (world.isResident(captain)) {
      for (const applicant of due(team.applicants, world)) {
        if (!isStubborn(captain) && canJoin(team, applicant, world)) admit(team, applicant, world);
        else dropApplicant(team, applicant, world);
      }
    }
    for (const guest of due(team.invited, world)) {
      if (!world.isResident(guest)) continue;
      if (isStubborn(guest) || !canJoin(team, guest, world)) dropInvitation(team, guest, world);
      else if (hasSpare(team, world, true)) admit(team, guest, world);
    }
  }
});

/** Now and then residents apply to players' teams, or invite players. */
every(20, (world, serverId) => {
  const teams = allTeams(world, serverId);
  for (const team of teams.filter((one) => one.isPublic && hasSpare(one, world, false) && hasPlayer(one, world))) {
    if (Object.values(team.applicants).some((dt) => world.now - dt < APPLICATION_SECONDS)) continue;
    const free = world.residentsOf(serverId).filter((one) => canJoin(team, one, world));
    if (free.length) apply(team, randomOf(free), world);
  }
  const players = world.players.filter((player) => player.serverId === serverId && world.isOnline(player));
  for (const player of players) {
    const ofOthers = teams.filter((team) => !hasPlayer(team, world) && !teamOf(player, team.type, world));
    if (ofOthers.some(({ invited }) => player.playerId in invited)) continue;
    const open = ofOthers.filter((team) => canJoin(team, player, world));
    if (open.length) invite(randomOf(open), player, world);
  }
});
