import type { Row } from "@/rules/activity";
import { exchange, type ExchangeData, exchangeTabs } from "@/rules/activity/exchange";
import { operations } from "../activity/operations";
import { tally } from "../activity/tally";

const hooks = {
  onClaim: ({ data }: { data: ExchangeData }, { id }: Row, num: number): void => tally(data.targeted, { code: id }, { times: num }),
};

export default [operations(exchange)(hooks), operations(exchangeTabs)(hooks)];
