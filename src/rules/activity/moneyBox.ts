import type { Triple } from "@/config/table";
import { claimStatus, type Row, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

export interface MoneyBoxConfig {
  t_const?: { percentTips1?: string; percentTips2?: string };
  /** `code` is the id of the goods. */
  t_moneybox: readonly { level: number; exp: number; code: number; rewards: readonly Triple[] }[];
}

export interface MoneyBoxData {
  /** Level of the current box, and its progress. */
  index: number;
  exp: number;
  /** Whether the current box has been paid for. */
  canreceive: boolean;
}

export interface MoneyBoxRow extends Row {
  kind: "box" | "order";
}

export const boxOf = ({ t_moneybox }: MoneyBoxConfig, { index }: MoneyBoxData) => t_moneybox.find(({ level }) => level === index);

/** A box that fills by playing. Once full and paid for, it can be opened. A surplus order gives its content at once. */
export const moneyBox: Rule<MoneyBoxConfig, MoneyBoxData, MoneyBoxRow> = ({ config, data }) => {
  const box = boxOf(config, data);
  const isFull = !!box && data.exp >= box.exp;
  const orders = config.t_moneybox.map(({ level, code, rewards }): MoneyBoxRow => {
    const isDue = level === data.index && isFull && !data.canreceive;
    return { id: level, kind: "order", goods: code, rewards: isDue ? [] : rewards, status: isDue ? Status.CANBUY : Status.UNAVAILABLE };
  });
  if (!box) return orders;
  return [{ id: box.level, kind: "box", status: claimStatus(data.canreceive), rewards: box.rewards, args: { id: box.level } }, ...orders];
};
moneyBox.initialData = { index: 0, exp: 0, canreceive: false };
