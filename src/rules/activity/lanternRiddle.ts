import type { Triple } from "@/config/table";
import { Json } from "@/extension/basecore/Json";
import { listOf, type Rule, stateOf } from "../activity";
import { Lantern } from "../lanterns";

interface Levels {
  t_level: readonly { id: number; reward: readonly Triple[] }[];
}

/** What a request does, its `id`. */
export enum Do { Move = 1, Reset }

export interface RiddleData {
  /** From 1; one more than there are once all are solved. */
  level: number;
  /** Lines of lanterns as JSON. */
  lanternData: string;
}

export const lanternsOf = ({ lanternData }: RiddleData): Lantern[] => listOf<Lantern[]>(Json.parse(lanternData)).flat();
export const isSolved = (lanterns: readonly Lantern[]): boolean => !lanterns.includes(Lantern.Dark);

/** Boards of lanterns to light, one after the other; the move that solves one pays. */
export const lanternRiddle: Rule<Levels, RiddleData> = ({ config, data: { level } }) =>
  config.t_level.map(({ id, reward }, i) => ({ id, rewards: reward, status: stateOf(false, level > i + 1) }));
lanternRiddle.fresh = { level: 1, lanternData: "[]" };
