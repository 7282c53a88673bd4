import type { Triple } from "@/config/table";
import { claimStatus, recordOf, type Row, type Rule, type RuleInput } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY, startOfServerDay } from "../serverZone";
import type { Task, TaskData } from "./tasks";

export interface PumpkinConfig {
  days: readonly { tasks: readonly Task[]; rewards: readonly Triple[] }[];
}

export interface PumpkinData extends TaskData {
  dayInfo?: [day: number, isTaken: boolean][];
}

export interface PumpkinRow extends Row {
  kind: "task" | "day";
  day: number;
}

/** Returns the day of the run, from 1. */
export const pumpkinDay = ({ now, startDt }: Pick<RuleInput<unknown, unknown>, "now" | "startDt">): number =>
  Math.floor((now - startOfServerDay(startDt)) / DAY) + 1;

/** Days with tasks. A day's reward can be claimed from that day on, once all its tasks are done. */
export const pumpkins: Rule<PumpkinConfig, PumpkinData, PumpkinRow> = ({ config: { days }, data, now, startDt }) =>
  days.flatMap(({ tasks, rewards }, i) => {
    const day = i + 1;
    const rows = tasks.map(([id, [max], , , title, , jumpId]): PumpkinRow => {
      const known = recordOf(data.tasks, id);
      const key = Math.min(known?.key ?? 0, max);
      return { kind: "task", day, id, title, jumpId, key, max, status: known && key >= max ? Status.RECEIVED : Status.UNAVAILABLE };
    });
    const isDone = rows.every(({ status }) => status === Status.RECEIVED);
    const isTaken = !!data.dayInfo?.[i]?.[1];
    return [{ kind: "day", day, id: day, rewards, status: claimStatus(isDone && pumpkinDay({ now, startDt }) >= day, isTaken) }, ...rows];
  });
pumpkins.initialData = { tasks: [] };
