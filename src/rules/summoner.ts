import { SummonerDestinyLO, SummonerUpGradeLO, SummonerUpSectionLO } from "@/config/summoner";
import type { Attribute, Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type { Summoner_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { Rows } from "./rows";

/** The trainer's level can't exceed that of the hero at this rank, counted from the highest level. */
export const SummonerUpLevelLimitHeroNum = 5;

/** Returns the damage of a tap at a trainer's level. It ignores defence. */
export const clickDamage = (level: number): number => 10 + 7 * (Math.max(level, 1) - 1);

/** Returns the highest level within a section. */
export const trainerSectionCap = (section: number, rows: Rows): number => rows(SummonerUpSectionLO).get(section)?.maxLevel ?? 0;

/** Returns the highest level that the heroes allow. */
export const trainerHeroCap = (heroLevels: readonly number[]): number =>
  [...heroLevels].sort((a, b) => b - a).slice(0, SummonerUpLevelLimitHeroNum).at(-1) ?? 1;

/** Returns the costs of the next level; empty at the last one. */
export const trainerLevelCosts = (level: number, rows: Rows): readonly Triple[] => rows(SummonerUpGradeLO).get(level)?.costs ?? [];

export const trainerSectionCosts = (section: number, rows: Rows): readonly Triple[] => rows(SummonerUpSectionLO).get(section)?.costs ?? [];

type Trainer = Fill<Summoner_GameDef_S2C>;

/** Skills that the trainer can cast in battle. */
export const CASTING_PLACES = 4;

/** Returns the nodes of the training manual in the order of learning. */
export const destinyNodes = (rows: Rows): readonly SummonerDestinyLO[] => rows(SummonerDestinyLO).all;

const learnedNodes = ({ destinyNum }: Trainer, rows: Rows): SummonerDestinyLO[] => destinyNodes(rows).slice(0, destinyNum ?? 0);

export const learnedSkills = (trainer: Trainer, rows: Rows): number[] =>
  learnedNodes(trainer, rows).flatMap(({ desSkill }) => desSkill?.[0] ?? []);

/** Returns the attributes of the learned nodes. */
export const destinyAttr = (trainer: Trainer, rows: Rows): Attribute[] => learnedNodes(trainer, rows).flatMap(({ baseAttr }) => baseAttr);
