import { FriendCansLO } from "@/config/friend";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import {
  type CanInfo_Friend_S2C, type CanRecord_Friend_S2C, type DisturbInfo_Friend_S2C, DisturbP_Friend_S2C,
  FriendDisturbType_Friend_Enum as Thing, NewCanRecordP_Friend_S2C, type PetCanInfo_Friend_S2C, PetCanInfoP_Friend_S2C,
} from "@/proxy/proto/FriendProto";
import type { SimpleHero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { dishSeconds, DishState, dishState, lineUpOfDish } from "@/rules/friend";
import { pick, randomOf } from "../chance";
import { isUnlocked } from "../features";
import { friendsOf } from "../friend/friends";
import { lineUp } from "../hero/lineUps";
import { duel } from "../modes/fight";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { records, resetDaily } from "../records";
import { constant, rows } from "../tables";
import type { World } from "../World";

/** A dish that a player has taken in somebody's home. */
interface Held {
  owner: number;
  level: number;
  openDt: number;
}

/** A fight for a dish, as saved for both sides. */
interface Fight {
  uuid: string;
  dt: number;
  level: number;
  result: Result;
  challenger: number;
  defender: number;
  teams: [Fill<SimpleHero_GameDef_S2C>[], Fill<SimpleHero_GameDef_S2C>[]];
  isRead: boolean;
}

const recordOf = records("FriendHome", () => ({
  /** The home's own dish while nobody holds it. */
  dish: { level: 0, refreshDt: 0 },
  held: [] as Held[],
  /** Damaged things, and who did it. */
  damage: [] as [type: Thing, by: number][],
  /** No more damage until then. */
  calmDt: 0,
  day: 0,
  disturbed: 0,
  /** Homes of others cleaned today. */
  cleaned: 0,
  fights: [] as Fight[],
  /** The last dish's content, for an advertisement once more. */
  bonus: [] as Triple[],
  ads: 0,
  adDt: 0,
}));

export type Home = ReturnType<typeof recordOf>;
export const homeOf = (player: Player, { now }: World): Home => resetDaily(recordOf(player), now, { disturbed: 0, cleaned: 0 });
export const hasHome = (player: Player, world: World): boolean => isUnlocked(Feature.FriendHome, player, world);

// Dishes

/** Seconds until a home has its next dish. */
const COOKING_SECONDS = 600;
const CALM_SECONDS = 120;
/** Percent of a home's environment lost by each damage. */
const DAMAGE_PERCENT = 25;

/** Asked about all players, so it doesn't create a record for each. */
const heldBy = (player: Player): readonly Held[] => (player.records.FriendHome as Partial<Home> | undefined)?.held ?? [];

export const holderOf = ({ playerId }: Player, world: World): Player | undefined =>
  world.players.find((player) => heldBy(player).some(({ owner }) => owner === playerId));

/** Starts the next dish. With 0 seconds it's ready at once, even for clients whose clock is slow. */
export function startDish(owner: Player, world: World, seconds = COOKING_SECONDS): void {
  const { level } = pick(rows(FriendCansLO).all, ({ weight }) => weight);
  recordOf(owner).dish = { level, refreshDt: seconds && world.now + seconds };
}

export function dishOf(owner: Player, world: World): Fill<CanInfo_Friend_S2C> {
  const holder = holderOf(owner, world);
  if (holder) {
    const { level, openDt } = heldBy(holder).find((held) => held.owner === owner.playerId)!;
    return { level, playerId: holder.playerId, openDt, totalDt: dishSeconds(level, rows) };
  }
  if (!hasHome(owner, world)) return { level: 0 };
  if (!recordOf(owner).dish.level) startDish(owner, world, 0);
  return recordOf(owner).dish;
}

export const homeDish = (owner: Player, world: World): Fill<PetCanInfo_Friend_S2C> => ({
  playerId: owner.playerId, canInfo: dishOf(owner, world),
});

export const heldDishes = (player: Player): Fill<CanInfo_Friend_S2C>[] =>
  heldBy(player).map(({ level, openDt }) => ({ level, openDt, playerId: player.playerId, totalDt: dishSeconds(level, rows) }));

/** Tells everybody who can see a home's dish. */
export function pushDish(owner: Player, world: World, ...others: (Player | undefined)[]): void {
  const viewers = new Set([owner, ...friendsOf(owner, world), ...others]);
  for (const viewer of viewers) {
    if (viewer && world.isOnline(viewer)) world.push(viewer, PetCanInfoP_Friend_S2C, { friendInfos: [homeDish(owner, world)] });
  }
}

/** Takes a home's dish, also from another holder. */
export function takeDish(player: Player, owner: Player, world: World): void {
  const { level = 0 } = dishOf(owner, world);
  const lastHolder = holderOf(owner, world);
  if (lastHolder) recordOf(lastHolder).held = recordOf(lastHolder).held.filter((dish) => dish.owner !== owner.playerId);
  recordOf(player).held.push({ owner: owner.playerId, level, openDt: world.now + dishSeconds(level, rows) });
  pushDish(owner, world, player, lastHolder);
}

/** The dish is eaten, or free again. */
export function leaveDish(player: Player, level: number, world: World, { isEaten }: { isEaten: boolean }): void {
  const state = recordOf(player);
  const dish = state.held.find((held) => held.level === level)!;
  state.held = state.held.filter((held) => held !== dish);
  const owner = world.findPlayer(dish.owner);
  if (isEaten) startDish(owner, world);
  else recordOf(owner).dish = { level, refreshDt: 0 };
  pushDish(owner, world, player);
}

/** Fights for a dish that another player holds. */
export function robDish(player: Player, owner: Player, world: World): void {
  const { level = 0 } = dishOf(owner, world);
  const holder = holderOf(owner, world)!;
  const feature = lineUpOfDish(level);
  const { uuid, result } = duel(world, BattleType.EBattleTypeFriendCan, { player, feature }, { player: holder, feature }, {
    watchers: [player], replay: { seconds: constant("FriendCanRecordExpire"), most: 50 },
  });
  if (result === Result.EBattleResultWin) takeDish(player, owner, world);
  const teamOf = (fighter: Player): Fill<SimpleHero_GameDef_S2C>[] =>
    lineUp(fighter, feature).map(({ pos, code, level }) => ({ pos, code, level }));
  for (const fighter of [player, holder]) {
    if (world.isResident(fighter)) continue;
    const fight: Fight = {
      uuid,
      dt: world.now,
      level,
      result,
      challenger: player.playerId,
      defender: holder.playerId,
      teams: [teamOf(player), teamOf(holder)],
      isRead: fighter === player,
    };
    const state = recordOf(fighter);
    state.fights = [...state.fights, fight].slice(-constant("FriendCanRecordMaxCount"));
    world.push(fighter, NewCanRecordP_Friend_S2C, { records: [fightRecord(fight, world)] });
  }
}

export function fightRecord(fight: Fight, world: World): Fill<CanRecord_Friend_S2C> {
  const { uuid, dt, level, result, challenger, defender, teams: [left, right], isRead } = fight;
  const info = (id: number) => baseInfo(world.findPlayer(id), world);
  return {
    uuid, battleUuid: uuid, dt, level, result, isRead, tPlayerId: defender,
    cBaseInfo: info(challenger), bBaseInfo: info(defender), lTeam: { team: left }, rTeam: { team: right },
  };
}

export function fightsOf(player: Player, world: World): Fight[] {
  const state = recordOf(player);
  const since = world.now - constant("FriendCanRecordExpire");
  state.fights = state.fights.filter(({ dt }) => dt > since);
  return state.fights;
}

// Damage

export function damageInfo(owner: Player): Required<Fill<DisturbInfo_Friend_S2C>> {
  const { damage, calmDt } = recordOf(owner);
  const maxHp = constant("FriendEnviromentHpMax");
  const enviromentHp = maxHp - (damage.length * DAMAGE_PERCENT * maxHp) / 100;
  return { beDisturbFlag: JSON.stringify(damage), enviromentHp, beDisturbDt: calmDt };
}

const THINGS = [Thing.Sofa, Thing.Wall, Thing.Floor, Thing.Wall2];

/** Undamaged things. */
export const wholeThings = (owner: Player): Thing[] => THINGS.filter((thing) => !recordOf(owner).damage.some(([type]) => type === thing));

export function damage(owner: Player, culprit: Player, world: World): void {
  const state = recordOf(owner);
  state.damage.push([randomOf(wholeThings(owner)), culprit.playerId]);
  state.calmDt = world.now + CALM_SECONDS;
  world.push(owner, DisturbP_Friend_S2C, { info: damageInfo(owner), userName: culprit.name });
}

/** Damage by others than the cleaner. */
export const countDamage = (owner: Player, cleaner: Player): number =>
  recordOf(owner).damage.filter(([_thing, by]) => by !== cleaner.playerId).length;

/** Repairs the damage by others than the cleaner. */
export function clean(owner: Player, cleaner: Player): void {
  const state = recordOf(owner);
  state.damage = state.damage.filter(([_thing, by]) => by === cleaner.playerId);
}

/** Whether the dish is there and the player could take it now. */
export function canTake(player: Player, dish: Fill<CanInfo_Friend_S2C>, now: number): boolean {
  const isThere = [DishState.Free, DishState.Occupied].includes(dishState(dish, now));
  return isThere && dish.playerId !== player.playerId && !heldBy(player).some(({ level }) => level === dish.level);
}

/** Returns the owners of all homes that a player can see. */
export const homesSeen = (player: Player, world: World): Player[] =>
  [player, ...friendsOf(player, world)].filter((owner) => hasHome(owner, world));
