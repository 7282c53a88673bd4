import { AttributeDescLO } from "@/config/battle";
import { VipLO } from "@/config/player";
import type { Attribute } from "@/config/table";
import { i18n } from "@/extension/language/i18n";

/** Format of a privilege's value. */
enum Kind {
  Number = 1,
  Attributes = 2,
  Flag = 3,
}

interface Privilege {
  type: Kind;
  string: string;
  /** Divisor of the value. If it's above 1, the result is a percentage. */
  rate: number;
  height: number;
}

export interface PrivilegeLine {
  desc: string;
  height: number;
}

/** By column of `VipLO`, in the order in which they are shown. */
const PRIVILEGES: Partial<Record<keyof VipLO, Privilege>> = {
  touchGoldBuyTimes: { type: Kind.Number, string: "每日点金购买次数", rate: 1, height: 40 },
  goldEarnRatio: { type: Kind.Number, string: "点金手金币收益", rate: 100, height: 40 },
  attr2: { type: Kind.Attributes, string: "全体狗将", rate: 100, height: 40 },
  friendMaxNum: { type: Kind.Number, string: "好友上限", rate: 1, height: 40 },
  canyonBuyTimes: { type: Kind.Number, string: "峡谷购买次数", rate: 1, height: 40 },
  qualifyingMaxBuyBattleTimes: { type: Kind.Number, string: "排位赛购买次数", rate: 1, height: 40 },
  shopAutoBuy: { type: Kind.Flag, string: "商店自动购买", rate: 1, height: 40 },
};
/** The row that says which ones are shown. */
const SHOWN = 999999;

const value = (text: string): string => `<color=#FFD800>${text}</color>`;

function textOf({ type, string, rate }: Privilege, cell: unknown): string | undefined {
  const name = i18n(string);
  if (type === Kind.Flag) return cell ? name : undefined;
  if (type === Kind.Number) return Number(cell) > 0 ? name + value(`+${Number(cell) / rate}${rate > 1 ? "%" : ""}`) : undefined;
  const pairs = (Array.isArray(cell) ? (cell as Attribute[]) : []).flatMap(([attr, amount], i) =>
    amount > 0 ? `${AttributeDescLO.get(attr)?.shortDesc ?? ""}${value(`+${amount / rate}${i ? "%" : ""}`)}` : [],
  );
  return pairs.length ? name + pairs.join(i18n("，")) : undefined;
}

/** Privileges of a VIP level. */
export function privilegesOf(level: number): PrivilegeLine[] {
  const [row, shown] = [VipLO.get(level), VipLO.get(SHOWN)];
  return (Object.entries(PRIVILEGES) as [keyof VipLO, Privilege][]).flatMap(([column, privilege]) => {
    const text = shown?.[column] && Number(shown[column]) === 1 ? textOf(privilege, row?.[column]) : undefined;
    return text ? { desc: `<outline color=#000000 width=3>${text}</outline>`, height: privilege.height } : [];
  });
}
