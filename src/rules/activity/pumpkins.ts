import type { Triple } from "@/config/table";
import { claimStatus, findByCode, type ListRule, type Row, type RuleInput } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY, startOfServerDay } from "../serverZone";
import { readTask, type SentTask, type TaskData } from "./tasks";

interface SentPumpkins {
  days: readonly { tasks: readonly SentTask[]; rewards: readonly Triple[] }[];
}
const readPumpkins = ({ days }: SentPumpkins) => ({ days: days.map(({ tasks, rewards }) => ({ tasks: tasks.map(readTask), rewards })) });

export interface PumpkinData extends TaskData {
  dayInfo?: [day: number, isClaimed: boolean][];
}

export interface PumpkinRow extends Row {
  kind: "task" | "day";
  day: number;
}

/** Returns the day of the run, from 1. */
export const pumpkinDay = ({ now, startDt }: Pick<RuleInput<unknown, unknown>, "now" | "startDt">): number =>
  Math.floor((now - startOfServerDay(startDt)) / DAY) + 1;

/** Days with tasks. A day's reward can be claimed from that day on, once all its tasks are done. */
export const pumpkins: ListRule<typeof readPumpkins, PumpkinData, PumpkinRow> = ({ config: { days }, data, now, startDt }) =>
  days.flatMap(({ tasks, rewards }, i) => {
    const day = i + 1;
    const rows = tasks.map(({ code, target: max, title, jumpId }): PumpkinRow => {
      const record = findByCode(data.tasks, code);
      const key = Math.min(record?.key ?? 0, max);
      const status = record && key >= max ? Status.RECEIVED : Status.UNAVAILABLE;
      return { kind: "task", day, id: code, title, jumpId, key, max, status };
    });
    const isDone = rows.every(({ status }) => status === Status.RECEIVED);
    const isClaimed = !!data.dayInfo?.[i]?.[1];
    const hasCome = pumpkinDay({ now, startDt }) >= day;
    return [{ kind: "day", day, id: day, rewards, status: claimStatus(isDone && hasCome, isClaimed) }, ...rows];
  });
pumpkins.readConfig = readPumpkins;
pumpkins.initialData = { tasks: [] };
