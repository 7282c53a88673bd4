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
/** Level of the row that says which ones are shown. */
const SHOWN_COLUMNS = 999999;

const highlight = (text: string): string => `<color=#FFD800>${text}</color>`;

function textOf({ type, string, rate }: Privilege, cell: unknown): string | undefined {
  const name = i18n(string);
  if (type === Kind.Flag) return cell ? name : undefined;
  if (type === Kind.Number) {
    const amount = Number(cell);
    return amount > 0 ? name + highlight(`+${amount / rate}${rate > 1 ? "%" : ""}`) : undefined;
  }
  const attrs = Array.isArray(cell) ? (cell as Attribute[]) : [];
  const texts = attrs.flatMap(([attr, amount], i) => {
    if (amount <= 0) return [];
    // Only the first is a plain number.
    return (AttributeDescLO.get(attr)?.shortDesc ?? "") + highlight(`+${amount / rate}${i ? "%" : ""}`);
  });
  return texts.length ? name + texts.join(i18n("，")) : undefined;
}

/** Privileges of a VIP level. */
export function privilegesOf(level: number): PrivilegeLine[] {
  const row = VipLO.get(level);
  const shownColumns = VipLO.get(SHOWN_COLUMNS);
  const lines: PrivilegeLine[] = [];
  for (const [column, privilege] of Object.entries(PRIVILEGES) as [keyof VipLO, Privilege][]) {
    if (Number(shownColumns?.[column]) !== 1) continue;
    const text = textOf(privilege, row?.[column]);
    if (text) lines.push({ desc: `<outline color=#000000 width=3>${text}</outline>`, height: privilege.height });
  }
  return lines;
}
