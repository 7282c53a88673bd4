import { expect, test } from "vitest";
import type { RuleInput } from "@/rules/activity";
import { dayOffers } from "@/rules/activity/dayOffers";
import { giftChain } from "@/rules/activity/giftChain";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { DAY, startOfServerDay } from "@/rules/serverZone";

const today = startOfServerDay(1_790_000_000);
const letters: Partial<Record<Status, string>> = {
  [Status.CANBUY]: "o", [Status.HASBUY]: "x", [Status.UNAVAILABLE_BUY]: ".", [Status.FADE_AVAILABLE]: ".", [Status.UNAVAILABLE]: "-",
};
const read = (rows: { status: Status }[]): string => rows.map(({ status }) => letters[status]).join("");

test.each([
  ["nothing yet", 0, 0, "o.."],
  ["two, one of them today", 2, today, "xx."],
  ["two, the last a minute before midnight", 2, today - 60, "xxo"],
  ["all, the last today", 3, today + 60, "xxx"],
  ["all, the last yesterday", 3, today - 60, "o.."],
  ["the first again, today", 4, today, "x.."],
])("a chain of gifts after %s", (_name, days, buyDt, expected) => {
  const config = { gifts: [1, 2, 3].map((id) => ({ id, rewards: [], goods: id })) };
  expect(read(giftChain({ config, data: { days, buyDt }, now: today + 3600 } as unknown as RuleInput<never, never>))).toBe(expected);
});

test.each([
  [0, [], "o--"],
  [2, [], "o.."],
  [2, [1], "xo."],
  [1, [1, 2], "xx-"],
])("offers of days on day %i with %j bought", (day, targeted, expected) => {
  const config = [1, 2, 3].map((id) => ({ id, goods: id, rewards: [], price: 1 }));
  const given = { config, data: { targeted }, startDt: today, now: today + day * DAY + 60 };
  expect(read(dayOffers(given as unknown as RuleInput<never, never>))).toBe(expected);
});
