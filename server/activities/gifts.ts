import type { Row } from "@/rules/activity";
import { type GiftData, gifts, uniques } from "@/rules/activity/gifts";
import { operations, type PlayerActivity } from "../activity/operations";
import { tally } from "../activity/tally";
import { resetDaily } from "../records";

const hooks = {
  refresh({ data, config, now }: PlayerActivity<typeof gifts>): void {
    const isDaily = (code: number): boolean => config.some(({ id, resetsDaily }) => id === code && resetsDaily);
    resetDaily(data, now, { giftL: data.giftL.filter(({ code }) => !isDaily(code)) });
  },
  onClaim: ({ data }: { data: GiftData }, { id }: Row, num: number): void => tally(data.giftL, { code: id }, { times: num }),
};

export default [operations(gifts)(hooks), operations(uniques)(hooks)];
