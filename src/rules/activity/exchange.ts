import type { Triple } from "@/config/table";
import { type ActivityContext, type AnyRule, findByCode, type ListRule, type Row, valuesOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** An exchange offer, named after its reward if it has no title. `shown` and `shownLimit` are displayed instead of the real values. */
type SentExchange = readonly [
  id: number, rewards: readonly Triple[], costs: readonly Triple[], limit: number, title: string,
  shown?: readonly Triple[] | null, shownLimit?: number,
];

const readExchange = (sent: readonly SentExchange[]) =>
  sent.map(([id, rewards, costs, limit, title, shown, shownLimit]) => (
    { id, rewards, costs: valuesOf<Triple>(costs), limit, title, shown: shown?.length ? shown : rewards, shownLimit: shownLimit || limit }
  ));

export interface ExchangeData {
  targeted: { code: number; times: number }[];
}

const rowsOf = (offers: ReturnType<typeof readExchange>, data: ExchangeData): Row[] =>
  offers.map(({ id, rewards, costs: listedCosts, limit, title, shown, shownLimit }) => {
    const costs = listedCosts.filter(([_type, _code, num]) => num);
    const times = findByCode(data.targeted, id)?.times ?? 0;
    let status = costs.length ? Status.CANBUY : Status.AVAILABLE;
    if (times >= limit) status = Status.HASBUY;
    return {
      id, status, rewards, shown, costs, key: times, max: shownLimit, remaining: limit - times, title: costs.length ? title : "免费礼包",
    };
  });

/** Exchanges with a limit each. An offer without costs is a free gift. */
export const exchange: ListRule<typeof readExchange, ExchangeData> = ({ config, data }) => rowsOf(config, data);
exchange.readConfig = readExchange;
exchange.initialData = { targeted: [] };

type SentGoods = readonly [
  id: number, rewards: readonly Triple[], costs: readonly Triple[], limit: number, unused: null, title: string, shownLimit?: number,
];
export type SentTab = readonly [goods: readonly SentGoods[], name: string];

const readTabs = (sent: readonly SentTab[]) =>
  sent.map((tab) => ({
    // The last field, whatever a server sends before it.
    name: tab.at(-1) as string,
    offers: readExchange(tab[0].map(([id, rewards, costs, limit, , title, shown]) => [id, rewards, costs, limit, title, null, shown])),
  }));

export interface TabRow extends Row {
  tab: number;
}

/** The same, in several tabs. */
export const exchangeTabs: ListRule<typeof readTabs, ExchangeData, TabRow> = ({ config, data }) =>
  config.flatMap(({ offers }, tab) => rowsOf(offers, data).map((row) => ({ ...row, tab })));
exchangeTabs.readConfig = readTabs;
exchangeTabs.initialData = { targeted: [] };

/** Whether anything is free or affordable. For offers with a limit, only the first cost counts. */
export const isAffordable = ({ rows, held }: Pick<ActivityContext<AnyRule>, "held"> & { rows: readonly Row[] }): boolean =>
  rows.some(({ status, costs = [], remaining }) => {
    if (status !== Status.CANBUY) return status === Status.AVAILABLE;
    const countedCosts = remaining === undefined ? costs : costs.slice(0, 1);
    return countedCosts.length > 0 && countedCosts.every(([type, code, num]) => held(type, code) >= num);
  });
