import { EPlayerState_GuildFortress_Enum as Doing } from "@/proxy/proto/GuildFortressProto";
import * as Orders from "@/rules/guildFortress/orders";
import { Fault } from "@/rules/guildFortress/orders";
import { refuse } from "../errors";
import { lineUp, powerOfTeam } from "../hero/lineUps";
import type { Player } from "../Player";
import { constant } from "../tables";
import type { Member, WarField } from "./field";
import { change, die, STANDING } from "./fighting";
import { FEATURE } from "./war";

/** Seconds until a march can be sped up again. */
const SPEED_UP_REST = 10;
/** Error code: the player's guild has taken the building meanwhile. */
const OWN_BUILDING = 11612;

function check(fault: Fault): void {
  if (fault) refuse(fault);
}

/** Refuses if a fighter can't take orders. The first one has to be a line-up. */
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
