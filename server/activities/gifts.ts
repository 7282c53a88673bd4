import type { Row } from "@/rules/activity";
import { type GiftData, gifts, uniques } from "@/rules/activity/gifts";
import { startOfServerDay } from "@/rules/serverZone";
import { operations, type Own } from "../activity/operations";
import { tally } from "../activity/tally";

const hooks = {
  begin: (): GiftData => ({ giftL: [] }),
  refresh({ data, config, now }: Own<typeof gifts>): void {
    const today = startOfServerDay(now);
    const comesBack = (code: number): boolean => config.some(([id, , , , isDaily]) => id === code && isDaily);
    if ((data.day ??= today) !== today) data.giftL = data.giftL.filter(({ code }) => !comesBack(code));
    data.day = today;
  },
  took: ({ data }: { data: GiftData }, { id }: Row, num: number): void => tally(data.giftL, { code: id }, { times: num }),
};

export default [operations(gifts)(hooks), operations(uniques)(hooks)];
