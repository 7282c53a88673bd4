import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { ConvertHeroPreviewP_Hero_S2C } from "@/proxy/proto/HeroProto";
import { CONVERTED_COLOR } from "@/rules/activity/conversion";
import { ErrorCode, refuse } from "../errors";
import { pushConversion } from "../families/hero";
import type { Hero, Player } from "../Player";
import type { Session } from "../Session";
import { settle, type Settled } from "../settle";
import { row } from "../tables";
import { changeHeroes, codeAt, type HeldHero, heroRecord, ownHero } from "./heroes";

export const speciesOf = ({ code }: Pick<Hero, "code">): number => row(HeroLO, code).subType;

/** The hero that a request names, if it's one that can be converted. */
export function convertible(player: Player, uuid: unknown): HeldHero {
  const hero = ownHero(player, String(uuid));
  const { color, isVoidHero } = row(HeroLO, hero.code);
  return color >= CONVERTED_COLOR && !isVoidHero ? hero : refuse(ErrorCode.BadRequest);
}

/** Changes that give a hero another species. A hero who is of that species already gets the old one; levels stay. */
function speciesChanges(player: Player, hero: HeldHero, subType: number): Record<string, Partial<Hero>> {
  const changeTo = (species: number, { code }: HeldHero): Partial<Hero> => ({
    code: codeAt(species, row(HeroLO, code).initStar) ?? refuse(ErrorCode.BadRequest), dermaCode: 0,
  });
  const changes: Record<string, Partial<Hero>> = {};
  const other = player.holdings.heroes.find((candidate) => speciesOf(candidate) === subType);
  if (other) changes[other.uuid] = changeTo(speciesOf(hero), other);
  changes[hero.uuid] = changeTo(subType, hero);
  return changes;
}

/** Pushes what a conversion would make of the hero. */
export function previewConversion(session: Session, hero: HeldHero, subType: number): object {
  const { player } = session;
  const converted = { ...hero, ...speciesChanges(player, hero, subType)[hero.uuid] };
  session.push(ConvertHeroPreviewP_Hero_S2C, { previewHeroes: [heroRecord(player, converted), heroRecord(player, hero)] });
  return {};
}

export function convert(session: Session, hero: HeldHero, subType: number, costs: readonly Triple[]): Settled {
  const { player } = session;
  const settled = settle(player, costs.slice(0, 1));
  changeHeroes(player, speciesChanges(player, hero, subType));
  pushConversion(session);
  return settled;
}
