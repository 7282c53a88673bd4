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
import { settleRound } from "./results";
import { fightEnd, gameOf, lastEnd, stagesOf } from "./rounds";
import { advance, attackBuild, attackPlayer, enterField, march, matchGuilds, rest, tellMatches, war } from "./war";

/** Seconds between two actions of residents. */
const PAUSE = 4;
/** Most actions to catch up on at once. */
const MOST = 600;
/** Seconds before the end when homes are attacked. */
const LAST = 4 * HOUR;
/** How many of the nearest buildings they choose from. */
const NEAR = 3;
const TRIES = 10;

/** Returns the fields of the latest round, computed up to now. */
export function fieldsNow(world: World): WarField[] {
  const state = war(world);
  const today = gameOf(world.now);
  const last = world.now >= stagesOf(today)[1]!.startDt ? today : today - 1;
  // Catches up on missed rounds: those that a player's guild has entered, and the last one.
  while (state.gameId < last) {
    advanceFields(world);
    let next = state.gameId + 1;
    while (next < last && !state.entries[next]) next++;
    matchGuilds(world, next);
  }
  tellMatches(world);
  return advanceFields(world);
}

function advanceFields(world: World): WarField[] {
  const state = war(world);
  const end = fightEnd(state.gameId);
  const until = Math.min(world.now, end);
  const fields = state.fields.map((record) => new WarField(world, record, state.gameId, state.lived));
  const pause = Math.max(PAUSE, (until - state.lived) / MOST);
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

/** Lets one resident on the field act. */
function letResidentAct(field: WarField): void {
  const residents = field.members.filter((member) => !field.isRealPlayer(member) && !field.isGuildOut(member.guildId));
  for (let i = 0; i < TRIES && residents.length; i++) if (act(field, randomOf(residents))) return;
}

function act(field: WarField, member: Member): boolean {
  const state = field.stateOf(member);
  if (state === State.Init) return returnHome(field, member);
  if (state !== State.StandBy) return false;
  const [build, player] = [constant("GuildFortressFightCostPowerPVE"), constant("GuildFortressFightCostPowerPVP")];
  const own = field.fighter(member);
  const [rival] = rivalsOf(field, own);
  if (!attackBuildFault(field, own, build)) attackBuild(field, member);
  else if (rival && !attackPlayerFault(field, own, rival.playerId, player)) attackPlayer(field, member, rival.playerId);
  else if (member.power < player) rest(field, member);
  else return marchOn(field, member);
  return true;
}

const isLate = (field: WarField): boolean => field.now > fightEnd(field.gameId) - LAST;

/** Returns to the home; late in the war only if it's free. */
function returnHome(field: WarField, member: Member): boolean {
  const others = field.getBuildShowPlayers(member.gridId).filter(({ guildId }) => guildId !== member.guildId);
  if (isLate(field) && others.length) return false;
  enterField(field, member);
  return true;
}

/** Marches to one of the nearest buildings of others. In the last hours it may be the nearest home. */
function marchOn(field: WarField, member: Member): boolean {
  const own = field.fighter(member);
  const forHomes = isLate(field) && !randomInt(25);
  const wanted = Object.keys(field.record.grids).map(Number).filter((id) => {
    const { guildId, originGuildId } = field.getBuildInfo(id)!;
    const isHome = !!originGuildId && guildId === originGuildId;
    return guildId !== member.guildId && isHome === forHomes;
  });
  const here = field.land.cubeOf(member.gridId);
  const far = new Map(wanted.map((id) => [id, Math.max(...field.land.cubeOf(id).map((one, i) => Math.abs(one - here[i]!)))]));
  const near: number[] = [];
  // Finding paths is slow.
  for (const id of wanted.sort((a, b) => far.get(a)! - far.get(b)!)) {
    if (near.length === (forHomes ? 1 : NEAR)) break;
    if (marchFault(field, own, id) === Fault.None) near.push(id);
  }
  // Some stay where they are.
  if (!near.length || !randomInt(3)) return false;
  march(field, member, randomOf(near));
  return true;
}

// So that marches and fights end on time.
every(1, (world) => void fieldsNow(world));
whenOver("GuildFortress", lastEnd, (world) => void fieldsNow(world));
