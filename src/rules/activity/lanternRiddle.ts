import type { Triple } from "@/config/table";
import { claimStatus, parseList, type Rule } from "../activity";
import { Lantern } from "../lanterns";

interface Levels {
  t_level: readonly { id: number; reward: readonly Triple[] }[];
}

/** Operations, by the request's `id`. */
export enum Operation { Move = 1, Reset }

export interface RiddleData {
  /** Current board, from 1; one more than the last once all are solved. */
  level: number;
  /** Rows of lanterns as JSON. */
  lanternData: string;
}

export const lanternsOf = ({ lanternData }: RiddleData): Lantern[] => parseList<Lantern[]>(lanternData).flat();
export const isSolved = (lanterns: readonly Lantern[]): boolean => !lanterns.includes(Lantern.Dark);

/** Boards of lanterns, solved one after another. The solving move itself gives the reward. */
export const lanternRiddle: Rule<Levels, RiddleData> = ({ config, data: { level } }) =>
  config.t_level.map(({ id, reward }, i) => ({ id, rewards: reward, status: claimStatus(false, level > i + 1) }));
lanternRiddle.initialData = { level: 1, lanternData: "[]" };
