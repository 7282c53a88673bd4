import { SummonerDestinyLO, SummonerUpGradeLO, SummonerUpSectionLO } from "@/config/summoner";
import type { Attribute, Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type { Summoner_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { Rows } from "./rows";

/** A trainer is at most as strong as this one of the heroes, counted from the strongest. */
export const SummonerUpLevelLimitHeroNum = 5;

/** What a tap deals at a trainer's level, whatever the enemy's defence. */
export const clickDamage = (level: number): number => 10 + 7 * (Math.max(level, 1) - 1);

/** The cap that a section sets. */
export const trainerSectionCap = (section: number, rows: Rows): number => rows(SummonerUpSectionLO).get(section)?.maxLevel ?? 0;

/** The level that the heroes allow. */
export const trainerHeroCap = (heroLevels: readonly number[]): number =>
  [...heroLevels].sort((a, b) => b - a).slice(0, SummonerUpLevelLimitHeroNum).at(-1) ?? 1;

/** What a level takes to the next; nothing at the last. */
export const trainerLevelCosts = (level: number, rows: Rows): readonly Triple[] => rows(SummonerUpGradeLO).get(level)?.costs ?? [];

export const trainerSectionCosts = (section: number, rows: Rows): readonly Triple[] => rows(SummonerUpSectionLO).get(section)?.costs ?? [];

type Trainer = Fill<Summoner_GameDef_S2C>;

/** Places of the casting row. */
export const CASTING_PLACES = 4;

/** The training manual, in the order in which it is learned. */
export const destinyNodes = (rows: Rows): readonly SummonerDestinyLO[] => rows(SummonerDestinyLO).all;

const learned = ({ destinyNum }: Trainer, rows: Rows): SummonerDestinyLO[] => destinyNodes(rows).slice(0, destinyNum ?? 0);

export const learnedSkills = (trainer: Trainer, rows: Rows): number[] =>
  learned(trainer, rows).flatMap(({ desSkill }) => desSkill?.[0] ?? []);

/** What the learned nodes of the manual give. */
export const destinyAttr = (trainer: Trainer, rows: Rows): Attribute[] => learned(trainer, rows).flatMap(({ baseAttr }) => baseAttr);
