import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import {
  BroadcastGridInfoP_GuildFortress_S2C, ContinueKillBroadcastP_GuildFortress_S2C, DieEndP_GuildFortress_S2C,
  EPlayerState_GuildFortress_Enum as Doing, GuildDefeatedP_GuildFortress_S2C, MemberStateBroadcastP_GuildFortress_S2C,
  ShutdownBroadcastP_GuildFortress_S2C,
} from "@/proxy/proto/GuildFortressProto";
import { DAY } from "@/rules/serverZone";
import { duel, type Party, teamOf } from "../modes/fight";
import { constant } from "../tables";
import type { FieldRecord, Fought, Member, WarField } from "./field";
import { FEATURE } from "./war";

/** Life that one attack takes from a building. */
const ATTACK_DAMAGE = 10;
const FIGHTS_KEPT = 200;
const REPLAYS = { seconds: DAY, most: FIGHTS_KEPT };

/** Ends marches, fights and deaths in order of time. */
export function advance(field: WarField, until: number): void {
  for (;;) {
    // A fight between two ends with the attacker.
    const ending = field.members.filter(
      ({ end, doing, isAttacker, target }) => end && end <= until && (doing !== Doing.Fight || isAttacker || !target),
    );
    const next = ending.sort((a, b) => a.end - b.end)[0];
    if (!next) break;
    field.now = next.end;
    ENDS[next.doing](field, next);
  }
  field.now = until;
}

/** A fighter who does nothing. */
export const STANDING = { doing: Doing.Normal, end: 0, target: 0, isAttacker: false };

const ENDS: Record<Doing, (field: WarField, member: Member) => void> = {
  [Doing.Dead](field, member) {
    member.end = 0;
    field.pushToAll(DieEndP_GuildFortress_S2C, { info: field.infoOf(member) });
  },
  [Doing.Normal](_field, member) {
    member.end = 0;
  },
  [Doing.Move]: (field, member) => change(field, member, STANDING),
  [Doing.Fight](field, member) {
    const rival = field.record.members[member.target];
    if (rival) settleFight(field, member, rival);
    else hurtBuilding(field, member);
  },
};

/** Changes a fighter, and tells all players except one, whose reply tells it. */
export function change(field: WarField, member: Member, values: Partial<Member>, except?: number): void {
  Object.assign(member, values);
  field.pushToAll(MemberStateBroadcastP_GuildFortress_S2C, { member: field.infoOf(member) }, except);
}

/** Sends a fighter home for some time. */
export function die(field: WarField, member: Member, except?: number): void {
  const home = field.record.guilds.find(({ id }) => id === member.guildId)?.home ?? -1;
  // Residents never run out of lives.
  const lifes = member.lifes + (field.isRealPlayer(member) ? 1 : 0);
  const end = field.now + constant("GuildFortressRecoverTime");
  change(field, member, { ...STANDING, doing: Doing.Dead, gridId: home, end, lifes, streak: 0 }, except);
}

function settleFight(field: WarField, attacker: Member, defender: Member): void {
  const sides = [field.sideOf(attacker), field.sideOf(defender)] as const;
  const isKept = field.members.some(
    (member) => [attacker.guildId, defender.guildId].includes(member.guildId) && field.isRealPlayer(member),
  );
  const { result, uuid, lives } = duel(
    field.world, BattleType.EBattleTypeGuldFortress, partyOf(field, attacker), partyOf(field, defender), isKept ? { replay: REPLAYS } : {},
  );
  attacker.lives = lives[0];
  defender.lives = lives[1];
  const hasWon = result === Result.EBattleResultWin;
  const [winner, loser] = hasWon ? [attacker, defender] : [defender, attacker];
  if (isKept) addFight(field, { sides, result, uuid, dt: field.now });
  const endedStreak = loser.streak;
  die(field, loser);
  const score = winner.score + constant("GuildFortressFightPVPPersonalWinScore");
  change(field, winner, { ...STANDING, streak: winner.streak + 1, kills: winner.kills + 1, score });
  announceStreaks(field, winner, loser, endedStreak);
}

function announceStreaks(field: WarField, winner: Member, loser: Member, endedStreak: number): void {
  const announcedStreaks = constant<number[]>("GuildFortressFightBroadcastContinueKill");
  if (announcedStreaks.includes(winner.streak)) {
    field.pushToAll(ContinueKillBroadcastP_GuildFortress_S2C, { playerId: winner.playerId, continueKillCount: winner.streak });
  }
  if (endedStreak >= announcedStreaks[0]!) {
    field.pushToAll(ShutdownBroadcastP_GuildFortress_S2C, { winnerId: winner.playerId, loserId: loser.playerId });
  }
}

/** A fighter's team, after losses and fatigue. */
function partyOf(field: WarField, { playerId, power, lives }: Member): Party {
  const party = { player: field.playerOf({ playerId })!, feature: FEATURE };
  const { entities, names } = teamOf(party);
  const powerShare = Math.max(power / constant("GuildFortressPower"), 0.01);
  const currentLives: Record<string, number> = { ...lives };
  for (const { entityId, life = 0 } of entities) {
    const name = names.get(entityId)!;
    currentLives[name] = Math.ceil(Math.min(lives[name] ?? Infinity, life * powerShare));
  }
  return { ...party, lives: currentLives };
}

/** Keeps all fights of players, and the latest of the residents among themselves. */
function addFight(field: WarField, fight: Fought): void {
  const fights = [...field.record.fights, fight];
  const ofResidents = fights.filter(({ sides }) => !sides.some((side) => side && field.isRealPlayer({ playerId: side[0] })));
  if (ofResidents.length > FIGHTS_KEPT) fights.splice(fights.indexOf(ofResidents[0]!), 1);
  field.record.fights = fights;
}

function hurtBuilding(field: WarField, member: Member): void {
  const grid = field.record.grids[member.gridId]!;
  // Others of the guild may have taken it meanwhile.
  const isOwn = grid.owner === member.guildId;
  if (!isOwn) grid.hp = Math.max(grid.hp - ATTACK_DAMAGE, 0);
  const isTaken = !isOwn && !grid.hp;
  if (field.isRealPlayer(member)) {
    addFight(field, { sides: [field.sideOf(member)], result: Result.EBattleResultWin, uuid: "", dt: field.now });
  }
  const score = member.score + constant("GuildFortressFightPVEPersonalScore");
  change(field, member, { ...STANDING, score, captures: member.captures + (isTaken ? 1 : 0) });
  if (isTaken) capture(field, member.gridId, member.guildId);
  else if (!isOwn) field.pushToAll(BroadcastGridInfoP_GuildFortress_S2C, { info: field.gridOf(member.gridId) });
}

/** Gives a building to a guild. With a home, the guild gets all that its former owner held. */
function capture(field: WarField, id: number, owner: number): void {
  const { grids, guilds } = field.record;
  const defeated = guilds.find((guild) => guild.home === id && !guild.killer);
  grids[id] = { owner, hp: field.worthOf(id).hp };
  if (defeated) defeat(field, defeated, owner);
  else field.pushToAll(BroadcastGridInfoP_GuildFortress_S2C, { info: field.gridOf(id) });
}

/** Takes a guild off the field, for the one that has taken its home. */
function defeat(field: WarField, defeated: FieldRecord["guilds"][number], killer: number): void {
  const { grids, members } = field.record;
  defeated.killer = killer;
  const capturedIds = Object.keys(grids).map(Number).filter((id) => id === defeated.home || grids[id]!.owner === defeated.id);
  for (const id of capturedIds) grids[id] = { owner: killer, hp: field.worthOf(id).hp };
  const defeatedMembers = Object.values(members).filter(({ guildId }) => guildId === defeated.id);
  const defeatedIds = defeatedMembers.map(({ playerId }) => playerId);
  for (const member of defeatedMembers) Object.assign(member, { ...STANDING, doing: Doing.Dead, gridId: -1 });
  // Nobody fights against them any more.
  for (const member of field.members) if (defeatedIds.includes(member.target)) change(field, member, STANDING);
  field.pushToAll(GuildDefeatedP_GuildFortress_S2C, {
    guildId: defeated.id, members: defeatedIds, killerGuildId: killer,
    gridInfos: capturedIds.map((id) => field.gridOf(id)),
  });
}
