import type { Rule } from "../activity";
import { type Task, type TaskData, taskRows } from "./tasks";

/** What stands beside the tasks: with the fifth element the server's day from which it runs. */
type Look = readonly [
  unused: null, unused: null, unused: null, unused: null, fromDay: number, jumpId: number, banner: string, unused: null,
  total: string, tip: string,
];

/** Looks and rounds are for each type, or for all together. */
export type ConsumerConfig = readonly [
  types: readonly (readonly [type: number, tasks: readonly Task[]])[], looks: readonly [Look, ...Look[]], rounds: readonly number[],
];

export interface ConsumerData extends TaskData {
  /** Which tasks the player has; 0 before that is settled, and none for who takes no part, or may choose them and hasn't yet. */
  consumerRewardType?: number;
  roundNum: number;
  totalGrade: number;
}

/** The tasks of a type; before there is one those of the first. */
export const tasksOf = ([types]: ConsumerConfig, type = 0): readonly Task[] => types[Math.max(type, 1) - 1]?.[1] ?? [];

const ofType = <T>(all: readonly T[] = [], type = 0): T | undefined => all[Math.max(type, 1) - 1] ?? all[0];
export function lookOf([, looks]: ConsumerConfig, type?: number) {
  const [, , , , fromDay, jumpId, banner, , total, tip] = ofType(looks, type)!;
  return { fromDay, jumpId, banner, total, tip };
}
export const roundsOf = ([, , rounds]: ConsumerConfig, type?: number): number | undefined => ofType(rounds, type);

/** Spending that pays, over and over: the tasks are those of the player's type. */
export const consumer: Rule<ConsumerConfig, ConsumerData> = ({ code, config, data }) =>
  data.consumerRewardType ? taskRows({ code, data, config: [1, tasksOf(config, data.consumerRewardType)] }) : [];
consumer.fresh = { tasks: [], roundNum: 0, totalGrade: 0 };

/** The same where players choose what they want to do. */
export const consumerByChoice: Rule<ConsumerConfig, ConsumerData> = (given) => consumer(given);
consumerByChoice.fresh = consumer.fresh;
