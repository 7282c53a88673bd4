import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import { attackBuildFault, attackPlayerFault, Fault, marchFault, rivalsOf } from "@/rules/guildFortress/orders";
import { GuildFortressState as Phase } from "@/rules/guildFortress/phases";
import { HOUR } from "@/rules/serverZone";
import { every, whenOver } from "../calendar";
import { randomOf } from "../chance";
import { randomInt } from "../random";
import { constant } from "../tables";
import type { World } from "../World";
import { type Member, WarField } from "./field";
import { advance } from "./fighting";
import { attackBuild, attackPlayer, enterField, march, rest } from "./orders";
import { settleRound } from "./results";
import { fightEnd, gameOf, lastEnd, matchStart } from "./rounds";
import { matchGuilds, tellMatches, war } from "./war";

/** Seconds between two actions of residents. */
const PAUSE = 4;
/** Most actions to catch up on at once. */
const MAX_ACTIONS = 600;
/** Homes are attacked so many seconds before the end. */
const LATE_SECONDS = 4 * HOUR;
/** How many of the nearest buildings they choose from. */
const NEAREST = 3;
/** How many residents are asked before nobody acts. */
const TRIES = 10;

/** Returns the fields of the latest round, computed up to now. */
export function fieldsNow(world: World): WarField[] {
  const state = war(world);
  const today = gameOf(world.now);
  const lastRound = world.now >= matchStart(today) ? today : today - 1;
  // Catches up on missed rounds: those that a player's guild has entered, and the last one.
  while (state.gameId < lastRound) {
    advanceFields(world);
    let next = state.gameId + 1;
    while (next < lastRound && !state.entries[next]) next++;
    matchGuilds(world, next);
  }
  tellMatches(world);
  return advanceFields(world);
}

/** Lets residents act from `lived`, the time of their last action, until now or the end of the fight. */
function advanceFields(world: World): WarField[] {
  const state = war(world);
  const end = fightEnd(state.gameId);
  const until = Math.min(world.now, end);
  const fields = state.fields.map((record) => new WarField(world, record, state.gameId, state.lived));
  const pause = Math.max(PAUSE, (until - state.lived) / MAX_ACTIONS);
  while (fields.length && state.lived + pause <= until) {
    state.lived += pause;
    const field = randomOf(fields);
    advance(field, Math.floor(state.lived));
    if (field.phase === Phase.FightProtect || field.phase === Phase.FightNormal) letResidentAct(field);
  }
  for (const field of fields) advance(field, until);
  if (world.now >= end) settleRound(world, fields);
  return fields;
}

function letResidentAct(field: WarField): void {
  const residents = field.members.filter((member) => !field.isRealPlayer(member) && !field.isGuildOut(member.guildId));
  if (!residents.length) return;
  for (let tries = 0; tries < TRIES; tries++) if (act(field, randomOf(residents))) return;
}

/** Returns whether the fighter has done something. */
function act(field: WarField, member: Member): boolean {
  const state = field.stateOf(member);
  if (state === State.Init) return returnHome(field, member);
  if (state !== State.StandBy) return false;
  const buildCost = constant("GuildFortressFightCostPowerPVE");
  const playerCost = constant("GuildFortressFightCostPowerPVP");
  const fighter = field.fighter(member);
  const [rival] = rivalsOf(field, fighter);
  if (!attackBuildFault(field, fighter, buildCost)) attackBuild(field, member);
  else if (rival && !attackPlayerFault(field, fighter, rival.playerId, playerCost)) attackPlayer(field, member, rival.playerId);
  else if (member.power < playerCost) rest(field, member);
  else return marchOn(field, member);
  return true;
}

const isLate = (field: WarField): boolean => field.now > fightEnd(field.gameId) - LATE_SECONDS;

/** Returns to the home; late in the war only if it's free. */
function returnHome(field: WarField, member: Member): boolean {
  const isOccupied = field.getBuildShowPlayers(member.gridId).some(({ guildId }) => guildId !== member.guildId);
  if (isLate(field) && isOccupied) return false;
  enterField(field, member);
  return true;
}

/** Marches to one of the nearest buildings of others. In the last hours it may be the nearest home. */
function marchOn(field: WarField, member: Member): boolean {
  const fighter = field.fighter(member);
  const attacksHome = isLate(field) && !randomInt(25);
  const targets = Object.keys(field.record.grids).map(Number).filter((id) => {
    const { guildId, originGuildId } = field.getBuildInfo(id)!;
    const isHome = !!originGuildId && guildId === originGuildId;
    return guildId !== member.guildId && isHome === attacksHome;
  });
  const position = field.land.cubeOf(member.gridId);
  const distanceTo = (id: number): number =>
    Math.max(...field.land.cubeOf(id).map((coordinate, axis) => Math.abs(coordinate - position[axis]!)));
  const distances = new Map(targets.map((id) => [id, distanceTo(id)]));
  const nearest: number[] = [];
  // Finding paths is slow, so only as many as needed.
  for (const id of targets.sort((a, b) => distances.get(a)! - distances.get(b)!)) {
    if (nearest.length === (attacksHome ? 1 : NEAREST)) break;
    if (marchFault(field, fighter, id) === Fault.None) nearest.push(id);
  }
  // Some stay where they are.
  if (!nearest.length || !randomInt(3)) return false;
  march(field, member, randomOf(nearest));
  return true;
}

// So that marches and fights end on time.
every(1, (world) => void fieldsNow(world));
whenOver("GuildFortress", lastEnd, (world) => void fieldsNow(world));
