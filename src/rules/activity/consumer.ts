import type { Rule } from "../activity";
import { type Task, type TaskData, taskRows } from "./tasks";

/** What the page shows beside the tasks. `fromDay` is the day of the server from which it's shown. */
type Look = readonly [
  unused: null, unused: null, unused: null, unused: null, fromDay: number, jumpId: number, banner: string, unused: null,
  total: string, tip: string,
];

/** Looks and rounds have one entry for each type, or one for all. */
export type ConsumerConfig = readonly [
  types: readonly (readonly [type: number, tasks: readonly Task[]])[], looks: readonly [Look, ...Look[]], rounds: readonly number[],
];

export interface ConsumerData extends TaskData {
  /** Type of the player's tasks, from 1; 0 or missing while there is none. */
  consumerRewardType?: number;
  roundNum: number;
  totalGrade: number;
}

/** Tasks of a type; those of the first one while there is none. */
export const tasksOf = ([types]: ConsumerConfig, type = 0): readonly Task[] => types[Math.max(type, 1) - 1]?.[1] ?? [];

const ofType = <T>(all: readonly T[] = [], type = 0): T | undefined => all[Math.max(type, 1) - 1] ?? all[0];
export function lookOf([, looks]: ConsumerConfig, type?: number) {
  const [, , , , fromDay, jumpId, banner, , total, tip] = ofType(looks, type)!;
  return { fromDay, jumpId, banner, total, tip };
}
export const roundsOf = ([, , rounds]: ConsumerConfig, type?: number): number | undefined => ofType(rounds, type);

/** Repeated tasks for spending, chosen by the player's type. */
export const consumer: Rule<ConsumerConfig, ConsumerData> = ({ code, config, data }) =>
  data.consumerRewardType ? taskRows({ code, data, config: [1, tasksOf(config, data.consumerRewardType)] }) : [];
consumer.initialData = { tasks: [], roundNum: 0, totalGrade: 0 };

/** The same, but players choose their type. */
export const consumerByChoice: Rule<ConsumerConfig, ConsumerData> = (given) => consumer(given);
consumerByChoice.initialData = consumer.initialData;
