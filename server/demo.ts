import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { startOfServerDay } from "@/rules/serverZone";
import type { Accounts } from "./Accounts";
import { markAllClaimed } from "./activity/activities";
import { change } from "./attempt";
import { changeHero } from "./hero/heroes";
import { addToStack } from "./hero/pieces";
import { train, type Training } from "./hero/treasures";
import { changeMagicals } from "./holdings/magical";
import type { Rune } from "./holdings/rune";
import { changeToy, stackOf, type Toy } from "./holdings/toy";
import { type Hero, type Holdings, newPlayer, type Player } from "./Player";
import { settle } from "./settle";
import { passwordHash } from "./web/account";
import type { World } from "./World";

/** What a feature gives the demo account: holdings, and the records of its families. */
interface Demo {
  name?: string;
  holdings?: Triple[];
  /** Heroes with their progress. */
  heroes?: Partial<Hero>[];
  /** Toys that are worn or have changed, with the hero that wears them. */
  toys?: (Pick<Toy, "code" | "entries" | "level" | "sectionLevel" | "eaten"> & { hero?: number })[];
  /** Runes that heroes wear. */
  runes?: (Pick<Rune, "code" | "pos" | "chosen"> & { hero: number })[];
  /** Fish that live with heroes. */
  fish?: { code: number; hero: number; pos: number }[];
  /** Trained treasures that heroes wear. */
  treasures?: ({ hero: number } & Training)[];
  /** Activities whose reward for today has been claimed. */
  claimed?: number[];
  /** Placeholders: "hero:41000001" is that hero's uuid, "now" the time, "in:60" a minute later, "today" the day's beginning. */
  records?: Record<string, object>;
}

const features = Object.values(import.meta.glob<Demo>("/data/demo/*.json", { eager: true, import: "default" }));

const SERVER = 1;

/**
 * The account `demo`, password the same, has something to see on every screen and may give developers' orders. Its player is reset at each
 * start; those on other servers stay, as others may know them.
 */
export function addDemo(world: Pick<Accounts, "accounts" | "now" | "openDt">, account = "demo", playerId = 100000): Player {
  const player = newPlayer(playerId, SERVER, world.openDt);
  settle(player, [], features.flatMap(({ holdings = [] }) => holdings));
  for (const progress of features.flatMap(({ heroes = [] }) => heroes)) {
    const { clientReward } = settle(player, [], [[Entity.EEntityTypeHero, progress.code!, 1]]);
    for (const { uuid } of clientReward.heros ?? []) changeHero(player, uuid!, progress);
  }
  const { heroes, toys = [], runes = [] } = player.holdings as Holdings;
  for (const { hero, ...rune } of features.flatMap((feature) => feature.runes ?? []))
    addToStack(runes, undefined, { ...rune, num: 1, heroUuid: heroes.find(({ code }) => code === hero)!.uuid });
  for (const { hero, ...toy } of features.flatMap((feature) => feature.toys ?? []))
    changeToy(toys, stackOf(toys, toy.code)!, { ...toy, heroUuid: heroes.find(({ code }) => code === hero)?.uuid });
  changeMagicals(player, (treasures) => {
    for (const { hero, ...training } of features.flatMap((feature) => feature.treasures ?? []))
      train(treasures, training).heroUuid = heroes.find(({ code }) => code === hero)!.uuid;
  });
  const { fish: allFish } = player.holdings as Holdings;
  for (const { code, hero, pos } of features.flatMap((feature) => feature.fish ?? [])) {
    const fish = allFish!.find((candidate) => candidate.code === code && !candidate.heroUuid)!;
    fish.heroUuid = heroes.find((candidate) => candidate.code === hero)!.uuid;
    fish.pos = pos;
  }
  const uuidOf = (_match: string, code: string): string => player.holdings.heroes.find((hero) => hero.code === Number(code))!.uuid;
  for (const { name, records = {} } of features) {
    if (name) player.name = name;
    const text = JSON.stringify(records).replace(/hero:(\d+)/g, uuidOf).replaceAll('"now"', String(world.now))
      .replaceAll('"today"', String(startOfServerDay(world.now)))
      .replace(/"in:(-?\d+)"/g, (_, seconds: string) => String(world.now + Number(seconds)));
    for (const [family, record] of Object.entries(JSON.parse(text) as Record<string, object>)) {
      player.records[family] = { ...player.records[family], ...record };
    }
  }
  const password = passwordHash(account, account);
  const players = { ...world.accounts[account]?.players, [SERVER]: player };
  // `moves` hides the invitation to a new server.
  change(world.accounts, { [account]: { password, isDeveloper: true, players, recent: [SERVER], moves: {} } });
  return player;
}

/** Marks today's rewards as claimed. The servers have to be open. */
export function markDemoClaimed(world: World): void {
  for (const code of features.flatMap(({ claimed = [] }) => claimed)) markAllClaimed(code, { player: world.demo, world });
}
