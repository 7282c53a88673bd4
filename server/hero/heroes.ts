import { HeroLO, HeroUpstarCostsLO } from "@/config/hero";
import { ItemLO } from "@/config/item";
import type { Triple } from "@/config/table";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { mergeAmounts } from "@/rules/costs";
import { levelCosts, sectionCosts } from "@/rules/heroGrowth";
import type { Owned } from "@/rules/heroBonus";
import { strength } from "@/rules/strength";
import { ErrorCode, refuse } from "../errors";
import { ownedFish, tankLevel, tankLevels } from "../fishing/tanks";
import { guildSkillList } from "../guild/guildSkills";
import { magicalRecord } from "../holdings/magical";
import { runeRecord } from "../holdings/rune";
import { toyRecord } from "../holdings/toy";
import { hangUp } from "../modes/hangUp";
import { changeHoldings, type Hero, type Holdings, type Player } from "../Player";
import { randomUUID } from "../random";
import { remembered } from "../records";
import { row, rows } from "../tables";
import { equipsOf } from "./equips";
import { heldPieces } from "./pieces";
import { summoner } from "./summoner";
import { vehicleInfo } from "./vehicles";

export type HeldHero = Player["holdings"]["heroes"][number];

type HeroRecord = Readonly<Fill<Hero_GameDef_S2C>>;

export const SLOTS = [1, 2, 3, 4, 5];

/** Returns what makes a player's heroes stronger besides their own growth. Each feature adds its part. */
export const ownedBy = (player: Player): Owned => ({
  heroDermas: player.holdings.heroSkins,
  summonerDermas: player.holdings.trainerSkins,
  summonerTitles: player.holdings.titles,
  equips: equipsOf(player),
  heroArtifacts: heldPieces(player, "toys").map(toyRecord),
  magicals: heldPieces(player, "magicals").filter(({ heroUuid }) => heroUuid).map(magicalRecord),
  runes: heldPieces(player, "runes").map(runeRecord),
  summoner: summoner(player),
  vehicleInfo: vehicleInfo(player),
  faces: hangUp(player).activatedEmoji,
  guildSkills: guildSkillList(player),
  ...ownedFish(player),
});

/** Returns the code of a species at a star. */
export const codeAt = (subType: number, star: number): number | undefined =>
  rows(HeroLO).all.find((hero) => hero.subType === subType && hero.initStar === star)?.code;

/** Returns a void hero with the star and the transformation of its partner, as long as they are bound. */
function bonded(player: Player, hero: HeldHero): HeldHero {
  const partner = player.holdings.heroes.find(({ uuid }) => uuid === hero.boundHeroUuid);
  if (!partner) return hero;
  const code = codeAt(row(HeroLO, hero.code).subType, row(HeroLO, partner.code).initStar) ?? hero.code;
  return { ...hero, code, transformLevel: partner.transformLevel };
}

function computeRecord(player: Player, heldHero: HeldHero, owned: Owned): HeroRecord {
  const hero = bonded(player, heldHero);
  const { initStar: starLevel } = row(HeroLO, hero.code);
  const fishTankLevel = tankLevel(player, hero.uuid);
  const record = { ...hero, starLevel, fishTankLevel, fosterAttr: Dictionary.ofRecord(hero.fosterAttr) };
  return { ...record, ...strength(record, { ...owned, added: hero.added }, rows) };
}

/** A cache for the records of a player's heroes. */
const recordCache = remembered((player) => {
  // The records depend on these, too.
  tankLevels(player);
  return { owned: ownedBy(player), records: new WeakMap<HeldHero, HeroRecord>() };
});

function cachedRecord(player: Player, hero: HeldHero, { owned, records }: ReturnType<typeof recordCache>): HeroRecord {
  const record = records.get(hero) ?? computeRecord(player, hero, owned);
  records.set(hero, record);
  return record;
}

/** Returns a hero's record for clients, optionally with other gear than its own. */
export function heroRecord(player: Player, hero: HeldHero, gear?: Pick<Owned, "heroArtifacts" | "runes" | "magicals">): HeroRecord {
  const cache = recordCache(player);
  return gear ? computeRecord(player, hero, { ...cache.owned, ...gear }) : cachedRecord(player, hero, cache);
}

export function heroRecords(player: Player): HeroRecord[] {
  const cache = recordCache(player);
  return player.holdings.heroes.map((hero) => cachedRecord(player, hero, cache));
}

export const mainTeam = (player: Player): readonly HeldHero[] => player.holdings.heroes.filter(({ pos }) => pos);

/** The power of a player is that of their main team. */
export const powerOf = remembered((player) => mainTeam(player).reduce((sum, hero) => sum + heroRecord(player, hero).fightCap!, 0));

/** The hero that a request names. */
export const ownHero = (player: Player, uuid: string | undefined): HeldHero =>
  player.holdings.heroes.find((hero) => hero.uuid === uuid) ?? refuse(ErrorCode.Missing);

/** Changes a player's heroes, by uuid, and returns their new records. */
export function changeHeroes(player: Player, changes: Readonly<Record<string, Partial<Hero>>>): Fill<Hero_GameDef_S2C>[] {
  const heroes = player.holdings.heroes.map((hero) => ({ ...hero, ...changes[hero.uuid] }));
  changeHoldings(player, { heroes });
  return Object.keys(changes).map((uuid) => heroRecord(player, ownHero(player, uuid)));
}

export const changeHero = (player: Player, uuid: string, change: Partial<Hero>): Fill<Hero_GameDef_S2C> =>
  changeHeroes(player, { [uuid]: change })[0]!;

/** Cost of a hero's level and section. */
export const growthCosts = ({ level, sectionLevel = 0 }: Pick<Hero, "level" | "sectionLevel">): Triple[] =>
  mergeAmounts([
    ...levelCosts(1, level - 1, rows).flat(),
    ...Array.from({ length: sectionLevel }, (_, section) => sectionCosts(section, rows)).flat(),
  ]);

/** A new hero takes a free place in the main team. */
export function addHero(heroes: Hero[], code: number): Fill<Hero_GameDef_S2C> {
  const pos = SLOTS.find((slot) => !heroes.some((hero) => hero.pos === slot)) ?? 0;
  const { initStar: starLevel } = row(HeroLO, code);
  const hero = { uuid: randomUUID(), code, level: 1, pos };
  heroes.push(hero);
  return { ...hero, starLevel };
}

/** How many chips it takes to call a hero, and to raise it to its stars. */
function chipsOf(code: number, chip: number): number {
  const { subType, initStar } = row(HeroLO, code);
  let { compoundNum: chips } = JSON.parse(row(ItemLO, chip).effect) as { compoundNum: number };
  for (let star = 1; star < initStar; star++) {
    const { costs } = row(HeroUpstarCostsLO, codeAt(subType, star)!);
    for (const [_type, item, num] of costs) if (item === chip) chips += num;
  }
  return chips;
}

const isHero = ([type]: Triple): boolean => type === Number(Entity.EEntityTypeHero);
const colorOf = (reward: Triple): number => (isHero(reward) ? row(HeroLO, reward[1]).color : 0);

/** Turns heroes of a known species into the chips that they cost. Finer heroes come first, to get the free places of the team. */
export function* knownHeroesToChips({ heroes }: Holdings, rewards: Iterable<Triple>): Iterable<Triple> {
  for (const reward of [...rewards].sort((a, b) => colorOf(b) - colorOf(a))) {
    const [type, code, num] = reward;
    if (!isHero(reward) || num <= 0) {
      yield reward;
      continue;
    }
    const { subType, chipRewards } = row(HeroLO, code);
    const isHeld = heroes.some((hero) => row(HeroLO, hero.code).subType === subType);
    if (!isHeld) yield [type, code, 1];
    const chip = chipRewards[0]?.[1] ?? 0;
    const surplus = isHeld ? num : num - 1;
    if (surplus > 0) yield [Entity.EEntityTypeItem, chip, surplus * chipsOf(code, chip)];
  }
}
