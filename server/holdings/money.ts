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
const currencyRow = (code: number): PropertyColorLO | undefined =>
  rows(PropertyColorLO).all.find((row) => row.type === type && row.code === code);

export default {
  type,
  list: "money",

  give({ money: amounts }, code, num) {
    if (!currencyRow(code)) refuse(ErrorCode.Missing);
    amounts[code] = (amounts[code] ?? 0) + num;
    return [{ type, code, num }];
  },

  /** If short, the currency's substitute pays the rest. */
  take(holdings, code, num) {
    const { money: amounts } = holdings;
    holdings.spent ??= {};
    holdings.spent[code] = (holdings.spent[code] ?? 0) + num;
    const cost: object[] = [];
    let missing = num;
    for (const currency of [code, currencyRow(code)?.re_code ?? 0]) {
      const amount = Math.min(amounts[currency] ?? 0, missing);
      if (!amount) continue;
      amounts[currency]! -= amount;
      missing -= amount;
      cost.push({ type, code: currency, num: amount });
    }
    return missing ? refuse(ErrorCode.LackMoney) : cost;
  },
} satisfies Holding;
