import type { Triple } from "@/config/table";
import { type ActivityContext, type AnyRule, recordOf, type Row, type Rule, valuesOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** An exchange offer, named after its reward if it has no title. `shown` and `shownLimit` are displayed instead of the real values. */
export type Exchange = readonly [
  id: number, rewards: readonly Triple[], costs: readonly Triple[], limit: number, title: string,
  shown?: readonly Triple[] | null, shownLimit?: number,
];

export interface ExchangeData {
  targeted: { code: number; times: number }[];
}

const rowsOf = (config: readonly Exchange[], data: ExchangeData): Row[] =>
  config.map(([id, rewards, all, limit, title, shown, shownLimit]) => {
    const costs = valuesOf(all).filter(([, , num]) => num);
    const times = recordOf(data.targeted, id)?.times ?? 0;
    const status = times >= limit ? Status.HASBUY : costs.length ? Status.CANBUY : Status.AVAILABLE;
    const name = costs.length ? title : "免费礼包";
    return { id, status, rewards, costs, left: limit - times, title: name, key: times, max: shownLimit || limit, shown: shown ?? rewards };
  });

/** Exchanges with a limit each. An offer without costs is a free gift. */
export const exchange: Rule<readonly Exchange[], ExchangeData> = ({ config, data }) => rowsOf(config, data);
exchange.initialData = { targeted: [] };

type TabGoods = readonly [
  id: number, rewards: readonly Triple[], costs: readonly Triple[], limit: number, unused: null, title: string, shownLimit?: number,
];
export type ExchangeTab = readonly [goods: readonly TabGoods[], name: string];

export interface TabRow extends Row {
  tab: number;
}

/** The same, in several tabs. */
export const exchangeTabs: Rule<readonly ExchangeTab[], ExchangeData, TabRow> = ({ config, data }) =>
  config.flatMap(([goods], tab) => {
    const all = goods.map(([id, rewards, costs, limit, , title, shown]): Exchange => [id, rewards, costs, limit, title, null, shown]);
    return rowsOf(all, data).map((row) => ({ ...row, tab }));
  });
exchangeTabs.initialData = { targeted: [] };

/** Whether anything is free or affordable. For offers with a limit, only the first cost counts. */
export const isAffordable = ({ rows, held }: Pick<ActivityContext<AnyRule>, "held"> & { rows: readonly Row[] }): boolean =>
  rows.some(({ status, costs = [], left }) => {
    if (status !== Status.CANBUY) return status === Status.AVAILABLE;
    const telling = left === undefined ? costs : costs.slice(0, 1);
    return telling.length > 0 && telling.every(([type, code, num]) => held(type, code) >= num);
  });
