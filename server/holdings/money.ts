import { PropertyColorLO } from "@/config/item";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { ErrorCode, refuse } from "../errors";
import type { Holding } from "../Holding";
import { rows } from "../tables";

declare module "../Player" {
  interface Holdings {
    /** Everything ever paid, by the currency of the price. */
    spent?: Record<number, number>;
  }
}

const type = Entity.EEntityTypeMoney;
const money = (code: number): PropertyColorLO | undefined =>
  rows(PropertyColorLO).all.find((one) => one.type === type && one.code === code);

export default {
  type,
  list: "money",

  give({ money: amounts }, code, num) {
    if (!money(code)) refuse(ErrorCode.Missing);
    amounts[code] = (amounts[code] ?? 0) + num;
    return [{ type, code, num }];
  },

  /** If short, the currency's substitute pays the rest. */
  take(holdings, code, num) {
    const { money: amounts } = holdings;
    const spent = (holdings.spent ??= {});
    spent[code] = (spent[code] ?? 0) + num;
    const paid: object[] = [];
    for (const one of [code, money(code)?.re_code ?? 0]) {
      const part = Math.min(amounts[one] ?? 0, num);
      if (!part) continue;
      amounts[one]! -= part;
      num -= part;
      paid.push({ type, code: one, num: part });
    }
    return num ? refuse(ErrorCode.LackMoney) : paid;
  },
} satisfies Holding;
