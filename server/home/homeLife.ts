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

const homeOwners = (world: World, serverId: number): Player[] => playersOf(world, serverId).filter((player) => hasHome(player, world));

/** Lets residents take a dish, and damage or clean a home. Keeps about a third of the dishes taken, and a third of the homes damaged. */
function letResidentsAct(owners: readonly Player[], world: World): void {
  const residents = owners.filter((player) => world.isResident(player));
  if (residents.length < 2) return;
  const ownersOfFreeDishes = owners.filter((owner) => dishState(dishOf(owner, world), world.now) === DishState.Free);
  if (ownersOfFreeDishes.length && owners.filter((owner) => holderOf(owner, world)).length < owners.length / 3) {
    const owner = randomOf(ownersOfFreeDishes);
    const takers = residents.filter((resident) => !heldDishes(resident).length && canTake(resident, dishOf(owner, world), world.now));
    if (takers.length) takeDish(randomOf(takers), owner, world);
  }
  const damagedResidents = residents.filter((resident) => homeOf(resident, world).damage.length);
  if (damagedResidents.length > residents.length / 3) {
    const owner = randomOf(damagedResidents);
    clean(owner, owner);
  } else {
    const owner = randomOf(residents);
    const culprit = residents.find((resident) => resident !== owner)!;
    if (wholeThings(owner).length > 2) damage(owner, culprit, world);
  }
}

/** At each start, some dishes are taken and homes damaged. */
shared("FriendHome", () => ({}), (_state, _demo, world) => {
  for (const { s_id } of world.servers) {
    const residents = homeOwners(world, s_id).filter((player) => world.isResident(player));
    residents.forEach((owner, index) => {
      const visitor = residents[(index + 4) % residents.length]!;
      if (index % 3 === 0 && !holderOf(owner, world)) takeDish(visitor, owner, world);
      if (index % 3 === 1) damage(owner, visitor, world);
      homeOf(owner, world).calmDt = 0;
    });
  }
});

every(45, (world, serverId) => {
  const owners = homeOwners(world, serverId);
  for (const resident of owners.filter((player) => world.isResident(player))) {
    for (const { level = 0, openDt = 0 } of heldDishes(resident)) {
      if (openDt <= world.now) leaveDish(resident, level, world, { isEaten: true });
    }
  }
  letResidentsAct(owners, world);
});

// Players who are online

/** A resident fights for one of the player's dishes. */
function attackDish(player: Player, rivals: readonly Player[], world: World): void {
  const dish = homeOf(player, world).held.find(({ openDt }) => openDt > world.now);
  if (!dish) return;
  const owner = world.findPlayer(dish.owner);
  const robbers = rivals.filter((rival) => rival !== owner && canTake(rival, dishOf(owner, world), world.now));
  if (!robbers.length) return;
  const powerGap = (robber: Player): number => Math.abs(powerOf(robber) - powerOf(player));
  const closest = robbers.sort((a, b) => powerGap(a) - powerGap(b)).slice(0, 5);
  robDish(randomOf(closest), owner, world);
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
  const owners = homeOwners(world, serverId);
  const rivals = owners.filter((player) => world.isResident(player));
  for (const player of owners.filter((owner) => world.isOnline(owner))) {
    const act = randomOf([attackDish, damageHome, letPetRebel]);
    act(player, rivals, world);
  }
});
