import type { Row } from "@/rules/activity";
import { type GiftData, gifts, uniques } from "@/rules/activity/gifts";
import { operations } from "../activity/operations";
import { tally } from "../activity/tally";

const hooks = {
  begin: (): GiftData => ({ giftL: [] }),
  took: ({ data }: { data: GiftData }, { id }: Row, num: number): void => tally(data.giftL, { code: id }, { times: num }),
};

export default [operations(gifts)(hooks), operations(uniques)(hooks)];
