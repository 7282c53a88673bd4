import type { Fill } from "@/extension/socket/fields";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { GuildBaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import {
  BroadcastGridInfoP_GuildFortress_S2C, ContinueKillBroadcastP_GuildFortress_S2C, DieEndP_GuildFortress_S2C,
  EMapGridType_GuildFortress_Enum as Kind, EPlayerState_GuildFortress_Enum as Doing, GuildDefeatedP_GuildFortress_S2C,
  MemberStateBroadcastP_GuildFortress_S2C, ShutdownBroadcastP_GuildFortress_S2C,
} from "@/proxy/proto/GuildFortressProto";
import { EMailType_Mail_Enum as Letter, EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import * as Orders from "@/rules/guildFortress/orders";
import { Fault } from "@/rules/guildFortress/orders";
import { DAY } from "@/rules/serverZone";
import { ErrorCode, refuse } from "../errors";
import { allGuilds, findGuild, guildDetail, guildOf, isLedByResident, membersOf, weekDevotes } from "../guild/guilds";
import type { Guild } from "../guild/Guild";
import { lineUp, powerOfTeam } from "../hero/lineUps";
import { duel, type Party, teamOf } from "../modes/fight";
import { sendMail } from "../mails";
import type { Player } from "../Player";
import { shared } from "../shared";
import { constant } from "../tables";
import type { World } from "../World";
import { buildingsOf, type FieldRecord, type Fought, landOf, type Member, newMember, WarField } from "./field";
import { fightEnd, gameOf, isMonthly, matchEnd, stagesOf } from "./rounds";

/** Life that one attack takes from a building. */
const ATTACK_DAMAGE = 10;
/** Homes on a map: the most guilds on it. */
const HOMES = 12;
const MAIL_DAYS = 30;
const FIGHTS_KEPT = 200;
const REPLAYS = { seconds: DAY, most: FIGHTS_KEPT };
/** Seconds until a march can be sped up again. */
const SPEED_UP_REST = 10;
/** Error code: the player's guild has taken the building meanwhile. */
const OWN_BUILDING = 11612;
const FEATURE = Feature.GuildFortressWarfield;

export interface Place {
  id: number;
  score: number;
  fightCap: number;
}

/** A round that is over. */
export interface Past {
  gameId: number;
  fields: { guilds: (Place & Pick<Guild, "name" | "icon" | "avatar" | "serverId">)[]; players: Place[] }[];
  /** What members of guilds with players have done. */
  members: Record<number, { id: number; kills: number; captures: number }[]>;
  fights: FieldRecord["fights"];
}

export const war = shared(
  "GuildFortress",
  (world) => ({
    /** The round of `fields`; at first the one before the world began. */
    gameId: gameOf(world.now) - 1,
    fields: [] as FieldRecord[],
    /** Ids of guilds by field, until they have been told. */
    unheard: [] as number[][],
    /** Guilds that are enrolled, by round. */
    entries: {} as Record<number, number[]>,
    /** Guilds that are enrolled automatically. */
    auto: [] as number[],
    past: [] as Past[],
    guildsAField: HOMES,
    /** When a resident last did something. */
    lived: 0,
  }),
  (state, demo, world) => {
    const guild = guildOf(demo, world);
    if (!guild) return;
    enrol(guild, world, gameOf(world.now));
    const field = state.fields.find(({ guilds }) => guilds.some(({ id }) => id === guild.id));
    const home = field?.guilds.find(({ id }) => id === guild.id)?.home;
    if (field && home !== undefined && field.members[demo.playerId]?.guildId !== guild.id) {
      field.members[demo.playerId] = newMember(demo.playerId, guild.id, home, powerOfTeam(lineUp(demo, FEATURE)));
    }
  },
);

// Who takes part

export function meetsConditions(guild: Guild, world: World): boolean {
  const { fightCap = 0, num = 0 } = guildDetail(guild, world);
  return (
    num >= constant("GuildFortressEntryLimitMemberCount") &&
    fightCap >= constant("GuildFortressEntryLimitCapability") &&
    weekDevotes(guild, world) >= constant("GuildFortressEntryLimitSign")
  );
}

/** Guilds led by residents always fight. The monthly war takes all that have fought since Monday. */
export function isEnrolled(guild: Guild, world: World, gameId: number): boolean {
  const { entries, auto, past } = war(world);
  if (isLedByResident(guild, world) || entries[gameId]?.includes(guild.id)) return true;
  if (!isMonthly(gameId)) return auto.includes(guild.id) && meetsConditions(guild, world);
  const fieldsSinceMonday = past.filter((round) => round.gameId > gameId - 7).flatMap(({ fields }) => fields);
  return fieldsSinceMonday.some(({ guilds }) => guilds.some(({ id }) => id === guild.id));
}

export function enrol(guild: Guild, world: World, gameId: number): void {
  const { entries } = war(world);
  entries[gameId] = [...new Set([...(entries[gameId] ?? []), guild.id])];
}

export const enrolledGuilds = (world: World, gameId: number): Fill<GuildBaseInfo_GameDef_S2C>[] =>
  allGuilds(world).filter((guild) => isEnrolled(guild, world, gameId)).map((guild) => guildDetail(guild, world));

/** Matches the guilds of a round. The strongest fight on the first field. */
export function matchGuilds(world: World, gameId: number): void {
  const state = war(world);
  const strongest = enrolledGuilds(world, gameId).sort((a, b) => (b.fightCap ?? 0) - (a.fightCap ?? 0));
  const size = state.guildsAField;
  const groups: Guild[][] = [];
  for (let start = 0; start < strongest.length; start += size) {
    groups.push(strongest.slice(start, start + size).map(({ id }) => findGuild(id, world)));
  }
  state.gameId = gameId;
  for (const id of Object.keys(state.entries).map(Number)) if (id < gameId) delete state.entries[id];
  state.fields = groups.filter(hasRivals).map((guilds) => newField(world, gameId, guilds));
  state.lived = stagesOf(gameId)[2]!.startDt;
  state.unheard = groups.map((guilds) => guilds.map(({ id }) => id));
}

/** Tells guilds their field once they can see rivals. */
export function tellMatches(world: World): void {
  const state = war(world);
  const { gameId, unheard } = state;
  if (!unheard.length || world.now < matchEnd(gameId)) return;
  state.unheard = [];
  if (world.now >= fightEnd(gameId)) return;
  unheard.forEach((ids, index) => tellMatch(world, gameId, ids, index + 1));
}

/** A guild alone has nobody to fight. */
const hasRivals = ({ length }: readonly unknown[]): boolean => length > 1;

function tellMatch(world: World, gameId: number, ids: readonly number[], fieldId: number): void {
  // A guild may be gone since.
  const guilds = allGuilds(world).filter(({ id }) => ids.includes(id));
  const matched = isMonthly(gameId) ? Letter.EMailTypeGuildFortressMonthMatched : Letter.EMailTypeGuildFortressMatched;
  const letter = hasRivals(ids)
    ? { key: matched, values: [[Value.EMailValueTypeText, fieldId]] }
    : { key: Letter.EMailTypeGuildFortressWarZoneUnopened };
  for (const player of guilds.flatMap((guild) => membersOf(guild, world))) {
    if (!world.isResident(player)) sendMail(world, player, { ...letter, days: MAIL_DAYS });
  }
}

/** For developers: how many guilds a field has from the next match on. */
export function setGuildsAField(world: World, count: number): void {
  if (!Number.isInteger(count) || count < 2 || count > HOMES) refuse(ErrorCode.BadRequest);
  war(world).guildsAField = count;
}

function newField(world: World, gameId: number, guilds: readonly Guild[]): FieldRecord {
  const buildings = buildingsOf(landOf(gameId));
  const homes = buildings.filter(([_id, kind]) => kind === Kind.Crystal).map(([id]) => id);
  const record: FieldRecord = {
    guilds: guilds.map(({ id }, index) => ({ id, home: homes[index]!, killer: 0 })), grids: {}, members: {}, fights: [],
  };
  for (const [id] of buildings) record.grids[id] = { owner: record.guilds.find(({ home }) => home === id)?.id ?? 0, hp: 0 };
  const field = new WarField(world, record, gameId);
  for (const [id] of buildings) record.grids[id]!.hp = field.worthOf(id).hp;
  guilds.forEach((guild, index) => {
    for (const player of membersOf(guild, world)) {
      record.members[player.playerId] = newMember(player.playerId, guild.id, homes[index]!, powerOfTeam(lineUp(player, FEATURE)));
    }
  });
  return record;
}

/** Number of a guild's field, from 1; 0 for none. */
export const fieldIdOf = (guildId: number, fields: readonly WarField[]): number =>
  fields.findIndex(({ record }) => record.guilds.some(({ id }) => id === guildId)) + 1;

// Progress over time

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

const STANDING = { doing: Doing.Normal, end: 0, target: 0, isAttacker: false };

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
function change(field: WarField, member: Member, values: Partial<Member>, except?: number): void {
  Object.assign(member, values);
  field.pushToAll(MemberStateBroadcastP_GuildFortress_S2C, { member: field.infoOf(member) }, except);
}

function die(field: WarField, member: Member, except?: number): void {
  const home = field.record.guilds.find(({ id }) => id === member.guildId)?.home ?? -1;
  const lifes = member.lifes + (field.isRealPlayer(member) ? 1 : 0);
  const end = field.now + constant("GuildFortressRecoverTime");
  change(field, member, { ...STANDING, doing: Doing.Dead, gridId: home, end, lifes, streak: 0 }, except);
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
  const announcedStreaks = constant<number[]>("GuildFortressFightBroadcastContinueKill");
  if (announcedStreaks.includes(winner.streak)) {
    field.pushToAll(ContinueKillBroadcastP_GuildFortress_S2C, { playerId: winner.playerId, continueKillCount: winner.streak });
  }
  if (endedStreak >= announcedStreaks[0]!) {
    field.pushToAll(ShutdownBroadcastP_GuildFortress_S2C, { winnerId: winner.playerId, loserId: loser.playerId });
  }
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
  const { grids, guilds, members } = field.record;
  const defeated = guilds.find((guild) => guild.home === id && !guild.killer);
  grids[id] = { owner, hp: field.worthOf(id).hp };
  if (!defeated) return field.pushToAll(BroadcastGridInfoP_GuildFortress_S2C, { info: field.gridOf(id) });
  defeated.killer = owner;
  const capturedIds = Object.keys(grids).map(Number).filter((gridId) => gridId === id || grids[gridId]!.owner === defeated.id);
  for (const gridId of capturedIds) grids[gridId] = { owner, hp: field.worthOf(gridId).hp };
  const defeatedMembers = Object.values(members).filter(({ guildId }) => guildId === defeated.id);
  for (const member of defeatedMembers) {
    const rival = members[member.target];
    Object.assign(member, { ...STANDING, doing: Doing.Dead, gridId: -1 });
    if (rival?.target === member.playerId) change(field, rival, STANDING);
  }
  for (const member of field.members) {
    if (member.doing !== Doing.Fight) continue;
    if (defeatedMembers.some(({ playerId }) => playerId === member.target)) change(field, member, STANDING);
  }
  field.pushToAll(GuildDefeatedP_GuildFortress_S2C, {
    guildId: defeated.id, members: defeatedMembers.map(({ playerId }) => playerId), killerGuildId: owner,
    gridInfos: capturedIds.map((gridId) => field.gridOf(gridId)),
  });
}

// Orders

export function check(fault: Fault): void {
  if (fault) refuse(fault);
}

/** Refuses if a fighter can't take orders. */
function checkReady(field: WarField, member: Member, { isLineUp = false } = {}): Orders.Fighter {
  const fighter = field.fighter(member);
  check(Orders.orderFault(field, fighter, isLineUp));
  return fighter;
}

export function enterField(field: WarField, member: Member): void {
  check(Orders.lineUpFault(checkReady(field, member, { isLineUp: true })));
  const home = field.record.guilds.find(({ id }) => id === member.guildId)!.home;
  const fightCap = powerOfTeam(lineUp(field.playerOf(member)!, FEATURE));
  change(field, member, { ...STANDING, gridId: home, power: constant("GuildFortressPower"), fightCap, lives: {} }, member.playerId);
}

export function march(field: WarField, member: Member, to: number): void {
  check(Orders.marchFault(field, checkReady(field, member), to));
  const steps = field.findPath(member.gridId, to, member.guildId).length;
  const end = field.now + steps * constant("GuildFortressMoveTime");
  change(field, member, { doing: Doing.Move, from: member.gridId, gridId: to, steps, start: field.now, end, rested: 0 }, member.playerId);
}

export function attackBuild(field: WarField, member: Member): void {
  const cost = constant("GuildFortressFightCostPowerPVE");
  const fault = Orders.attackBuildFault(field, checkReady(field, member), cost);
  if (fault === Fault.OwnBuild) refuse(OWN_BUILDING);
  check(fault);
  const end = field.now + constant("GuildFortressFightPVECD");
  change(
    field, member, { doing: Doing.Fight, target: 0, isAttacker: true, start: field.now, end, power: member.power - cost }, member.playerId,
  );
}

export function attackPlayer(field: WarField, member: Member, targetId: number): void {
  const cost = constant("GuildFortressFightCostPowerPVP");
  check(Orders.attackPlayerFault(field, checkReady(field, member), targetId, cost));
  const times = { doing: Doing.Fight, start: field.now, end: field.now + constant("GuildFortressFightCD") };
  change(field, field.record.members[targetId]!, { ...times, target: member.playerId, isAttacker: false });
  change(field, member, { ...times, target: targetId, isAttacker: true, power: member.power - cost }, member.playerId);
}

/** Resting counts as dying. */
export function rest(field: WarField, member: Member): void {
  check(Orders.restFault(checkReady(field, member)));
  die(field, member, member.playerId);
}

/** Revives a fighter at once, for a price, even without lives. */
export function revive(field: WarField, member: Member): void {
  check(Orders.returnFault(checkReady(field, member)));
  change(field, member, { end: 0, lifes: Math.min(member.lifes, constant("GuildFortressLifes") - 1) }, member.playerId);
}

export function speedUp(field: WarField, member: Member): void {
  checkReady(field, member);
  const remainingSeconds = member.doing === Doing.Move ? member.end - field.now : 0;
  check(Orders.speedUpFault(remainingSeconds, member.rested - field.now, constant("GuildFortressMoveSpeedUpNeedTime")));
  const end = field.now + Math.ceil(remainingSeconds * (1 - constant("GuildFortressMoveSpeedUpPercent") / 100));
  change(field, member, { end, rested: field.now + SPEED_UP_REST }, member.playerId);
}

export const memberOf = (field: WarField, { playerId }: Player): Member => field.record.members[playerId] ?? refuse(Fault.NotIn);
