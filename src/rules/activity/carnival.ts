import type { Triple } from "@/config/table";
import { Json } from "@/extension/basecore/Json";
import { listOf, type Row, type Rule, stateOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY } from "../serverZone";
import { ladder } from "./ladder";

interface Config {
  /** `target` is a list as JSON. */
  t_task: readonly {
    code: number; days: number; target: string; tabType: number; desc?: string; jumpModuleId?: number; rewards?: readonly Triple[];
  }[];
  t_gift_list: readonly {
    id: number; product_id?: number; days: number; limit: number; costs: readonly Triple[]; name?: string; rewards?: readonly Triple[];
  }[];
  t_prog_reward: readonly { id: number; num: number; rewards?: readonly Triple[] }[];
}

interface Data {
  tasks?: readonly { code: number; key: number; targeted?: boolean }[];
  giftBuyRecord?: readonly { id: number; num: number }[];
  taskScore?: number;
  taskProgRecord?: readonly number[];
}

/** Days that bring tasks and packs, and a ladder for the points of the tasks. */
export const carnival: Rule<Config, Data> = ({ config: { t_task, t_gift_list, t_prog_reward }, data, now, startDt }) => {
  const today = Math.ceil((now - startDt) / DAY);
  const tasks = t_task.map(({ code, days, target, desc, jumpModuleId, rewards }): Row => {
    const { key = 0, targeted } = listOf(data.tasks).find((task) => task.code === code) ?? {};
    const [max = 0] = (Json.parse(target) as number[] | null) ?? [];
    const status = stateOf(days <= today && key >= max, targeted);
    return { id: code, args: { operType: 1, code }, status, rewards, title: desc, key, max, jumpId: jumpModuleId };
  });
  const gifts = t_gift_list.map(({ id, product_id: goods, days, limit, costs, name, rewards }): Row => {
    const key = listOf(data.giftBuyRecord).find((gift) => gift.id === id)?.num ?? 0;
    const open = goods || costs.length ? Status.CANBUY : Status.AVAILABLE;
    const status = key >= limit ? Status.HASBUY : days > today ? Status.UNAVAILABLE : open;
    const price = goods ? { goods } : { costs };
    return { id, args: { operType: 3, id }, status, rewards, title: name, key, max: limit, left: limit - key, ...price };
  });
  const steps = t_prog_reward.map(({ id, num, rewards = [] }) => [id, num, rewards] as const);
  const isTaken = (id: number): boolean => listOf(data.taskProgRecord).includes(id);
  return [...tasks, ...gifts, ...ladder(steps, data.taskScore, isTaken, (id) => ({ operType: 2, id }))];
};
