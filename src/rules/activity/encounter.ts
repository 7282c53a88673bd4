import type { Triple } from "@/config/table";
import { claimStatus, type Row, type Rule } from "../activity";

export interface EncounterConfig {
  /** The heroes to meet, with their species. */
  t_hero: readonly { h_id: number; subType: number }[];
  /** Levels of favour in ascending order, with the total favour that each takes. */
  t_upLv: readonly { lv: number; num: number }[];
  /** Rewards of the levels. Each hero's first one is never given. */
  t_gift: readonly { h_id: number; g_id: number; lv: number; rewards: readonly Triple[] }[];
  t_const: { giftList: readonly (readonly [item: number, favour: number])[]; cost: readonly Triple[] };
}

/** A hero who has received gifts from the player. */
export interface MetHero {
  h_id: number;
  intimacy: number;
  /** Species that the player's hero had before taking this one's. */
  heroSubType?: number;
}

export interface EncounterData {
  heroMap: MetHero[];
  /** The rewards that have been claimed. */
  giftMap: number[];
}

/** Operations, by the request's `key`. */
export enum Operation { Give = 1, Claim, Convert }
/** What `Convert` does, by the request's `state`. `LookBack` turns the hero back. */
export enum State { Preview, Convert, LookBack }

export interface FavourRow extends Row {
  hero: number;
  level: number;
}

interface Favour {
  level: number;
  /** Progress towards the next level. */
  done: number;
  span: number;
  isFull: boolean;
}

/** Returns the level that an amount of favour has reached. */
export function favourLevel(levels: EncounterConfig["t_upLv"], favour: number): Favour {
  let done = favour;
  let span = 0;
  for (const [i, { lv: level, num }] of levels.slice(0, -1).entries()) {
    span = levels[i + 1]!.num - num;
    if (done < span) return { level, done, span, isFull: false };
    done -= span;
  }
  return { level: levels.at(-1)?.lv ?? 0, done: span, span, isFull: true };
}

/** Species that can't be converted: those of the heroes here, and those already converted into them. */
export const usedSpecies = ({ config, data }: { config: EncounterConfig; data: EncounterData }): (number | undefined)[] =>
  [...config.t_hero.map(({ subType }) => subType), ...data.heroMap.map(({ heroSubType }) => heroSubType)];

/** Gifts raise a hero's favour, whose levels give rewards. At full favour, one of the player's heroes can take the species. */
export const encounter: Rule<EncounterConfig, EncounterData, FavourRow> = ({ config, data: { heroMap, giftMap } }) =>
  config.t_hero.flatMap(({ h_id: hero }) => {
    const met = heroMap.find((known) => known.h_id === hero);
    const { level } = favourLevel(config.t_upLv, met?.intimacy ?? 0);
    return config.t_gift.filter((gift) => gift.h_id === hero).slice(1).map(({ g_id: id, lv, rewards }) => {
      const status = claimStatus(!!met?.intimacy && lv <= level, giftMap.includes(id));
      return { id, status, rewards, args: { key: Operation.Claim, gid: id }, hero, level: lv };
    });
  });
encounter.initialData = { heroMap: [], giftMap: [] };
