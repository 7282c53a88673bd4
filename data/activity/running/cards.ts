import type { Triple } from "@/config/table";
import { card } from "@/rules/activity/card";
import { dailyAd } from "@/rules/activity/dailyAd";
import { weekCard } from "@/rules/activity/weekCard";
import { HOUR } from "@/rules/serverZone";
import { type Plan, type Run, running } from "../running";

const DUST = 34100001;
const diamonds = (num: number): Triple[] => [[1, 1, num]];

/** What the days of a week card bring. */
const WEEK: Triple[][] = [diamonds(60), [[3, 30000102, 1]], [[3, 30000201, 8]], diamonds(80), [[3, 30000102, 1]], [[3, 30000303, 1]], [[3, 30000102, 2]]];
const weekRun = (run: Omit<Plan, "days">) =>
  running(weekCard)({ ...run, days: 7, config: ({ sold }) => [0, WEEK.map((rewards, i) => [i + 1, rewards]), sold(30)] });

const cardRun = ({ price, config, ...run }: Plan & { price: number; config: Run<typeof card>["config"] }) =>
  running(card)({ day: 3, after: 13, ...run, config: ({ sold }) => [sold(price), ...config] });

export default [
  cardRun({ code: 9, title: "尊享月卡", look: ["credit-card", "blue"], price: 30, config: [30, [], diamonds(50), 2 * HOUR, 200, 1] }),
  cardRun({ code: 1009, title: "尊享周卡", look: ["ticket", "green"], price: 12, config: [7, [], diamonds(60), HOUR, 100] }),
  cardRun({
    code: 92, entrance: 1, title: "尊享卡", banner: "每天早晨都有礼物", look: ["crown", "purple"], price: 128, config: [0, 2 * HOUR, 200, diamonds(40)],
  }),
  cardRun({ code: 2092, title: "免广告卡", look: ["clapper-board", "red"], price: 68, config: [0, 0, 0, diamonds(20)] }),
  running(card)({ code: 1092, title: "每日礼物", look: ["wrapped-gift", "orange"], day: 3, after: 13, config: ({ free }) => [0, 0, 0, 0, free(1)] }),
  cardRun({
    code: 2009, entrance: 1, after: 19, title: "遗迹特权卡", banner: "遗迹里多挑战一次", look: ["classical-building", "brown"], price: 30,
    config: [30, [], [[1, 1, 30], [3, DUST, 100]], HOUR, 100, 1],
  }),
  cardRun({
    code: 1109, after: 31, title: "渔夫特权卡", banner: "每天都有贝壳币", look: ["fishing-pole", "teal"], price: 30, config: [30, [], [[1, 21, 60], [1, 1, 30]]],
  }),
  weekRun({ code: 31, entrance: 2, after: 24, title: "七日周卡", banner: "买一次，领七天", look: ["calendar", "green"] }),
  weekRun({ code: 7087, entrance: 16, after: 24, title: "万圣周卡", banner: "不给糖就捣蛋", look: ["tear-off-calendar", "orange"] }),
  running(dailyAd)({
    code: 411, after: 15, day: 57, until: 70, title: "每日惊喜", look: ["clapper-board", "orange"], config: ({ free }) => ({ t_const: { reward: free(1, 3), maxCount: 3 } }),
  }),
];
