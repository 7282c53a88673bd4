import { listOf, type ListRule } from "../activity";
import { readTask, type SentTask, type Task, type TaskData, taskRows } from "./tasks";

/** What the page shows beside the tasks. `fromDay` is the day of the server from which it's shown. */
type SentLook = readonly [
  unused: null, unused: null, unused: null, unused: null, fromDay: number, jumpId: number, banner: string, unused: null,
  total: string, tip: string,
];

/** Looks and rounds have one entry for each type, or one for all. */
type SentConsumer = readonly [
  types: readonly (readonly [type: number, tasks: readonly SentTask[]])[], looks: readonly SentLook[], rounds: readonly number[],
];

const readConsumer = ([types, looks, rounds]: SentConsumer) => ({
  types: types.map(([type, tasks]) => ({ type, tasks: listOf(tasks).map(readTask) })),
  looks: listOf(looks).map(([, , , , fromDay, jumpId, banner, , total, tip]) => ({ fromDay, jumpId, banner, total, tip })),
  rounds: listOf(rounds),
});
type ConsumerConfig = ReturnType<typeof readConsumer>;

export interface ConsumerData extends TaskData {
  /** Type of the player's tasks, from 1; 0 or missing while there is none. */
  consumerRewardType?: number;
  roundNum: number;
  totalGrade: number;
}

/** For settings without looks: some servers send none for goals to choose from. */
const PLAIN_LOOK = { fromDay: 0, jumpId: 0, banner: "baizhan", total: "", tip: "" };

/** Returns a type's entry; the first one's while there is none. */
const ofType = <T>(entries: readonly T[], type = 0): T | undefined => entries[Math.max(type, 1) - 1];

export const tasksOf = ({ types }: ConsumerConfig, type?: number): readonly Task[] => ofType(types, type)?.tasks ?? [];
export const lookOf = ({ looks }: ConsumerConfig, type?: number) => ofType(looks, type) ?? looks[0] ?? PLAIN_LOOK;
export const roundsOf = ({ rounds }: ConsumerConfig, type?: number): number | undefined => ofType(rounds, type) ?? rounds[0];

/** Repeated tasks for spending, chosen by the player's type. */
export const consumer: ListRule<typeof readConsumer, ConsumerData> = ({ code, config, data }) =>
  data.consumerRewardType ? taskRows({ code, data, config: { rounds: 1, tasks: tasksOf(config, data.consumerRewardType) } }) : [];
// All types share the first look and number of rounds, whatever else is sent.
consumer.readConfig = ([types, looks, rounds]) => readConsumer([types, listOf(looks).slice(0, 1), listOf(rounds).slice(0, 1)]);
consumer.initialData = { tasks: [], roundNum: 0, totalGrade: 0 };

/** The same, but players choose their type. */
export const consumerByChoice: ListRule<typeof readConsumer, ConsumerData> = (context) => consumer(context);
consumerByChoice.readConfig = readConsumer;
consumerByChoice.initialData = consumer.initialData;
