import { FriendPetMailType_Friend_Enum as Letter } from "@/proxy/proto/FriendProto";
import { DishState, dishState } from "@/rules/friend";
import { every } from "../calendar";
import { randomOf } from "../chance";
import { powerOf } from "../hero/heroes";
import type { Player } from "../Player";
import { playersOf } from "../resident/talk";
import { shared } from "../shared";
import type { World } from "../World";
import {
  canTake, clean, damage, dishOf, hasHome, heldDishes, holderOf, homeOf, leaveDish, robDish, takeDish, wholeThings,
} from "./homes";
import { sendPetMail } from "./petMails";
import { petsOf, rebel } from "./pets";

const homesOn = (world: World, serverId: number): Player[] => playersOf(world, serverId).filter((player) => hasHome(player, world));

/** Lets residents take a dish, and damage or clean a home. Keeps about a third of the dishes taken, and a third of the homes damaged. */
function live(homes: readonly Player[], world: World): void {
  const people = homes.filter((player) => world.isResident(player));
  if (people.length < 2) return;
  const free = homes.filter((home) => dishState(dishOf(home, world), world.now) === DishState.Free);
  if (free.length && homes.filter((home) => holderOf(home, world)).length < homes.length / 3) {
    const home = randomOf(free);
    const takers = people.filter((one) => !heldDishes(one).length && canTake(one, dishOf(home, world), world.now));
    if (takers.length) takeDish(randomOf(takers), home, world);
  }
  const damaged = people.filter((home) => homeOf(home, world).damage.length);
  if (damaged.length > people.length / 3) {
    const home = randomOf(damaged);
    clean(home, home);
  } else {
    const home = randomOf(people);
    const [one] = people.filter((other) => other !== home);
    if (wholeThings(home).length > 2) damage(home, one!, world);
  }
}

/** Some dishes are taken and homes damaged at first. */
shared("FriendHome", () => ({}), (_state, _demo, world) => {
  for (const { s_id } of world.servers) {
    const homes = homesOn(world, s_id).filter((home) => world.isResident(home));
    const other = (i: number): Player => homes[(i + 4) % homes.length]!;
    homes.forEach((home, i) => {
      if (i % 3 === 0 && !holderOf(home, world)) takeDish(other(i), home, world);
      if (i % 3 === 1) damage(home, other(i), world);
      homeOf(home, world).calmDt = 0;
    });
  }
});

every(45, (world, serverId) => {
  const homes = homesOn(world, serverId);
  for (const resident of homes.filter((player) => world.isResident(player))) {
    for (const { level = 0, openDt = 0 } of heldDishes(resident)) if (openDt <= world.now) leaveDish(resident, level, world, true);
  }
  live(homes, world);
});

// Players who are online

/** A resident fights for one of the player's dishes. */
function attackDish(player: Player, rivals: readonly Player[], world: World): void {
  const { held } = homeOf(player, world);
  const [dish] = held.filter(({ openDt }) => openDt > world.now);
  const distance = (other: Player): number => Math.abs(powerOf(other) - powerOf(player));
  const home = dish && world.findPlayer(dish.owner);
  const able = home && rivals.filter((rival) => rival !== home && canTake(rival, dishOf(home, world), world.now));
  if (able?.length) robDish(randomOf(able.sort((a, b) => distance(a) - distance(b)).slice(0, 5)), home!, world);
}

function damageHome(player: Player, rivals: readonly Player[], world: World): void {
  if (wholeThings(player).length < 3 || homeOf(player, world).calmDt > world.now) return;
  const master = randomOf(rivals);
  damage(player, master, world);
  sendPetMail(world, player, { type: Letter.Disturb, pet: player, master });
}

function letPetRebel(player: Player, _rivals: readonly Player[], world: World): void {
  const pets = petsOf(player, world).filter((pet) => world.isResident(pet));
  if (pets.length > 1) rebel(randomOf(pets), player, world);
}

every(400, (world, serverId) => {
  const homes = homesOn(world, serverId);
  const rivals = homes.filter((player) => world.isResident(player));
  for (const player of homes.filter((one) => world.isOnline(one))) randomOf([attackDish, damageHome, letPetRebel])(player, rivals, world);
});
