import { HangUpLO } from "@/config/hangup";
import type { Fill } from "@/extension/socket/fields";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { FriendPetIdentity_Friend_Enum as Identity, FriendPetMailType_Friend_Enum as Letter } from "@/proxy/proto/FriendProto";
import { type GetFriendPetInfoR_FriendPet_S2C, MasterChangeP_FriendPet_S2C } from "@/proxy/proto/FriendPetProto";
import { EMailType_Mail_Enum as Mail, EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { hourlyGold } from "@/rules/goldHand";
import { DAY, HOUR, startOfServerDay } from "@/rules/serverZone";
import { whenOver } from "../calendar";
import { isUnlocked } from "../features";
import { sendMail } from "../mails";
import { duel } from "../modes/fight";
import { hangUp } from "../modes/hangUp";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { records, resetDaily } from "../records";
import { shared } from "../shared";
import { constant, rows } from "../tables";
import type { World } from "../World";
import { sendPetMail } from "./petMails";

/** A pet's bond to a master. */
interface Bond {
  master: number;
  catchDt: number;
  /** Work is paid up to this time. */
  paidDt: number;
}

const REPLAY_SECONDS = 7 * DAY;
const DEMO_PETS = [118, 123];
const DEMO_MASTER = 131;

export const hasPets = (player: Player, world: World): boolean => isUnlocked(Feature.FriendPet, player, world);

/** Residents further ahead start with pets. */
function firstBonds(world: World): Record<number, Bond> {
  const bondByPet: Record<number, Bond> = {};
  for (const { s_id } of world.servers) {
    const residents = world.residentsOf(s_id).filter((resident) => hasPets(resident, world));
    const masters = residents.slice(-Math.ceil(residents.length / 3));
    residents.slice(0, -masters.length).forEach(({ playerId }, index) => {
      // Every third one stays free.
      if (index % 3 === 2) return;
      const { playerId: master } = masters[index % masters.length]!;
      bondByPet[playerId] = { master, catchDt: world.now - (index * HOUR) / 4, paidDt: world.now };
    });
  }
  return bondByPet;
}

/** Bonds by pet, so that nobody has two masters. At each start, the demo account's begin anew. */
const bonds = shared("FriendPet", (world) => ({ all: firstBonds(world) }), ({ all }, demo, world) => {
  const { playerId } = demo;
  for (const [pet, { master }] of Object.entries(all)) if (master === playerId) delete all[Number(pet)];
  const bond = (master: number, ago: number): Bond => ({ master, catchDt: world.now - ago, paidDt: startOfServerDay(world.now) });
  for (const [index, pet] of DEMO_PETS.entries()) all[pet] = bond(playerId, (5 - index) * HOUR);
  all[playerId] = bond(DEMO_MASTER, 3 * HOUR);
  const master = world.findPlayer(DEMO_MASTER);
  sendPetMail(world, demo, { type: Letter.Disturb, pet: demo, master: world.findPlayer(DEMO_PETS[0]) });
  sendPetMail(world, demo, { type: Letter.CatchPet1, pet: demo, master, ...fight(master, demo, world) });
});

const recordOf = records("FriendPet", () => ({ day: 0, caught: 0, rebelled: 0, earned: 0 }));
const today = (player: Player, { now }: World): ReturnType<typeof recordOf> =>
  resetDaily(recordOf(player), now, { caught: 0, rebelled: 0, earned: 0 });

export const masterOf = ({ playerId }: Player, world: World): Player | undefined =>
  world.playerOf(bonds(world).all[playerId]?.master);

/** A player's pets, in the order caught. */
export function petsOf({ playerId }: Player, world: World): Player[] {
  const { all } = bonds(world);
  const catchDtOf = (pet: Player): number => all[pet.playerId]!.catchDt;
  return world.players.filter((player) => all[player.playerId]?.master === playerId).sort((a, b) => catchDtOf(a) - catchDtOf(b));
}

export const caughtAt = ({ playerId }: Player, world: World): number => bonds(world).all[playerId]?.catchDt ?? 0;

export function identityOf(player: Player, world: World): Identity {
  if (masterOf(player, world)) return Identity.Pet;
  return petsOf(player, world).length ? Identity.Master : Identity.Tourist;
}

/** Slots depend on the stage. */
export const petSlots = (player: Player): number =>
  constant<number[]>("FriendPetSlots").filter((stage) => hangUp(player).sectionId > stage).length;

// Work

/** The gold that a pet has earned for its master since it was last paid. */
export function earnings(pet: Player, world: World, until = world.now): number {
  const bond = bonds(world).all[pet.playerId];
  const master = masterOf(pet, world);
  if (!bond || !master) return 0;
  const gold = hourlyGold(rows(HangUpLO).get(hangUp(master).sectionId));
  return Math.floor((gold * constant("OnhookEarningsMax") * Math.max(until - bond.paidDt, 0)) / DAY);
}

/** Mails a pet's earnings to its master. */
function mailEarnings(pet: Player, world: World, until: number): void {
  const master = masterOf(pet, world);
  const gold = earnings(pet, world, until);
  if (!master || world.isResident(master) || !gold) return;
  sendMail(world, master, {
    key: Mail.EMailTypeFriendPet, days: 7, values: [[Value.EMailValueTypeText, pet.name]],
    attachs: [[Entity.EEntityTypeMoney, Currency.EPropertyTypeGold, gold]],
  });
}

/** Pays a pet's master for its work until now. */
function payMaster(pet: Player, world: World): void {
  const master = masterOf(pet, world);
  if (master) today(master, world).earned += earnings(pet, world);
  mailEarnings(pet, world, world.now);
}

whenOver("FriendPet", startOfServerDay, (world) => {
  const midnight = startOfServerDay(world.now);
  for (const [id, bond] of Object.entries(bonds(world).all)) {
    const pet = world.playerOf(Number(id));
    if (pet) world.run(() => mailEarnings(pet, world, midnight));
    bond.paidDt = Math.max(bond.paidDt, midnight);
  }
});

/** Frees a pet and pays its master. */
export function setFree(pet: Player, world: World): void {
  const master = masterOf(pet, world);
  payMaster(pet, world);
  delete bonds(world).all[pet.playerId];
  pushMasters(world, pet, master);
}

function bind(pet: Player, master: Player, world: World): void {
  const lastMaster = masterOf(pet, world);
  payMaster(pet, world);
  bonds(world).all[pet.playerId] = { master: master.playerId, catchDt: world.now, paidDt: world.now };
  pushMasters(world, pet, master, lastMaster);
}

/** Tells players their masters. Clients then request the details. */
function pushMasters(world: World, ...players: (Player | undefined)[]): void {
  for (const player of players) {
    if (!player) continue;
    const master = masterOf(player, world);
    world.push(player, MasterChangeP_FriendPet_S2C, { master: master && { baseInfo: baseInfo(master, world) } });
  }
}

export function petInfo(player: Player, world: World): Fill<GetFriendPetInfoR_FriendPet_S2C> {
  const { caught, rebelled, earned } = today(player, world);
  const master = masterOf(player, world);
  const pets = petsOf(player, world);
  const gold = pets.reduce((sum, pet) => sum + earnings(pet, world), earned);
  return {
    master: master && { baseInfo: baseInfo(master, world) },
    petInfos: pets.map((pet) => ({ baseInfo: baseInfo(pet, world), catchDt: caughtAt(pet, world) })),
    // `askHelpTimes` is today's gold, despite its name.
    timesInfo: { catchTimes: caught, rebelTimes: rebelled, askHelpTimes: gold },
  };
}

// Fights

interface FightResult {
  battleUuid: string;
  result: Result;
}

function fight(player: Player, rival: Player, world: World): FightResult {
  const { uuid: battleUuid, result } = duel(world, BattleType.EBattleTypeFriend, { player }, { player: rival }, {
    watchers: [player], replay: { seconds: REPLAY_SECONDS, most: 50 },
  });
  return { battleUuid, result };
}

/** Fights for a pet. If it has a master, the fight is against that one. A player who catches their own master is free. */
export function capture(player: Player, prey: Player, world: World): FightResult {
  const owner = masterOf(prey, world);
  const outcome = fight(player, owner ?? prey, world);
  const letter = { type: owner ? Letter.CatchPet2 : Letter.CatchPet1, pet: prey, master: player, otherMaster: owner, ...outcome };
  sendPetMail(world, prey, letter);
  if (owner) sendPetMail(world, owner, letter);
  today(player, world).caught++;
  if (outcome.result !== Result.EBattleResultWin) return outcome;
  if (masterOf(player, world) === prey) setFree(player, world);
  bind(prey, player, world);
  return outcome;
}

export function rebel(player: Player, master: Player, world: World): FightResult {
  const outcome = fight(player, master, world);
  sendPetMail(world, master, { type: Letter.Rebel, pet: player, master, ...outcome });
  today(player, world).rebelled++;
  if (outcome.result === Result.EBattleResultWin) setFree(player, world);
  return outcome;
}
