import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { asOperations, claimStatus, findByCode, parseList, type Row, type Rule, type RuleInput, valuesOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY } from "../serverZone";
import { isClaimedIn, ladder } from "./ladder";

interface CarnivalConfig {
  /** `target` is a list as JSON. */
  t_task: readonly {
    code: number; days: number; target: string; tabType: number; score?: number; subType?: When; desc?: string; jumpModuleId?: number;
    rewards?: readonly Triple[];
  }[];
  t_tab_value?: readonly { type: number; tabBarTxt: string; tabBarSortWeight?: number }[];
  t_gift_list: readonly {
    id: number; product_id?: number; days: number; limit: number; costs: readonly Triple[]; name?: string; rewards?: readonly Triple[];
  }[];
  t_prog_reward: readonly { id: number; num: number; rewards?: readonly Triple[] }[];
  t_const?: { showDayOffset?: number };
}

export interface CarnivalData {
  tasks: { code: number; key: number; targeted?: boolean }[];
  giftBuyRecord: { id: number; num: number }[];
  taskScore: number;
  taskProgRecord: number[];
}

export interface CarnivalRow extends Row {
  kind: "task" | "gift" | "step";
  /** Day and tab under which tasks and packs are listed. */
  day?: number;
  tab?: number;
  /** Points that a task is worth. */
  score?: number;
}

/** Tab of a day's packs; the highest, so that it comes last. */
export const PACKS = 1000000;

export const carnivalDay = ({ now, startDt }: Pick<RuleInput<unknown, unknown>, "now" | "startDt">): number =>
  Math.ceil((now - startDt) / DAY);

/** Tasks and packs for each day, and a ladder of rewards for the tasks' points. */
export const carnival: Rule<CarnivalConfig, CarnivalData, CarnivalRow> = (context) => {
  const { config: { t_task, t_gift_list, t_prog_reward }, data } = context;
  const today = carnivalDay(context);
  const tasks = valuesOf(t_task).map(({ code, days: day, target, tabType: tab, score = 0, desc, jumpModuleId, rewards }): CarnivalRow => {
    const { key = 0, targeted } = findByCode(data.tasks, code) ?? {};
    const [max = 0] = parseList<number>(target);
    const progress = targeted ? {} : { key: Math.min(key, max), max };
    const status = claimStatus(day <= today && key >= max, targeted);
    const place = { kind: "task", day, tab, score } as const;
    return { id: code, args: { operType: 1, code }, status, rewards, title: desc, ...progress, jumpId: jumpModuleId, ...place };
  });
  const gifts = valuesOf(t_gift_list).map(({ id, product_id: goods, days: day, limit, costs = [], name, rewards }): CarnivalRow => {
    const key = data.giftBuyRecord.find((gift) => gift.id === id)?.num ?? 0;
    const openStatus = goods || costs.length ? Status.CANBUY : Status.AVAILABLE;
    const offerStatus = day > today ? Status.UNAVAILABLE : openStatus;
    const status = key >= limit ? Status.HASBUY : offerStatus;
    const price = goods ? { goods } : { costs };
    const place = { kind: "gift", day, tab: PACKS } as const;
    return { id, args: { operType: 3, id }, status, rewards, title: name, key, max: limit, remaining: limit - key, ...price, ...place };
  });
  const steps = valuesOf(t_prog_reward).map(({ id, num: max, rewards = [] }) => ({ id, max, rewards }));
  const rewards = ladder(steps, data.taskScore, isClaimedIn(data.taskProgRecord), (id) => ({ operType: 2, id }));
  return asOperations([...tasks, ...gifts, ...rewards.map((row) => ({ ...row, kind: "step" }) as const)]);
};
carnival.initialData = { tasks: [], giftBuyRecord: [], taskScore: 0, taskProgRecord: [] };
