import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { careerGift } from "@/rules/activity/careerGift";
import { dailyRecharge } from "@/rules/activity/dailyRecharge";
import { firstRecharge } from "@/rules/activity/firstRecharge";
import { rechargeDays } from "@/rules/activity/rechargeDays";
import { rechargeLadder } from "@/rules/activity/rechargeLadder";
import { DIAMOND, FEAST, HERO_BOX, packFor, RED_CHIP, SAUSAGE, TICKET, TOY_COIN, TREASURE_BOX } from "../packs";
import { running } from "../running";

const hero = (code: number): Triple => [4, code, 1];

const CAREER: [yuan: number, rewards: Triple[]][] = [
  [30, [hero(41000204), ...packFor(30, TICKET, DIAMOND, FEAST)]],
  [68, [hero(41000906), ...packFor(68, TICKET, HERO_BOX, RED_CHIP)]],
];

/** A quarter of what the money buys anyway comes on top. */
const bonus = (yuan: number, ...things: Parameters<typeof packFor>[1][]): Triple[] => packFor(yuan / 4, ...things);

const LADDER: [amount: number, stage: number, rewards: Triple[]][] = [
  [6, 1, bonus(6, TICKET)],
  [30, 1, bonus(30, DIAMOND, TICKET)],
  [98, 2, bonus(68, DIAMOND, HERO_BOX)],
  [198, 2, bonus(100, TICKET, TOY_COIN)],
  [328, 3, bonus(130, TICKET, RED_CHIP)],
  [648, 3, bonus(320, HERO_BOX, TREASURE_BOX)],
  [1000, 4, bonus(352, TICKET, RED_CHIP, TREASURE_BOX)],
];

export default [
  running(firstRecharge)({
    code: Act.Newfirstrecharge, day: 1, until: 14, after: 12, title: "首次充值", banner: "买一次，连领三天", look: ["wrapped-gift", "red"],
    config: ({ sold }) => [sold(6), [
      [1, [hero(41001704), [1, 1, 200], [3, 30000102, 3]]],
      [2, [[3, 30000102, 5], [3, 30000201, 20], [1, 1, 100]]],
      [3, [[3, 30000303, 5], [3, 30000102, 5], [1, 1, 100]]],
    ]],
  }),
  running(careerGift)({
    code: Act.CareerGift, day: 1, until: 14, after: 12, title: "首充特惠", banner: "带着星星的伙伴", look: ["sparkles", "orange"],
    config: ({ sold }) => CAREER.map(([yuan, rewards], i) => [i + 1, sold(yuan), rewards]),
  }),
  running(dailyRecharge)({
    code: Act.DailyRecharge, after: 13, days: 1, title: "每日首充", banner: "每天充值，天天有礼", look: ["money-bag", "orange"],
    config: {
      t_const: { uimodel: 1009 },
      t_reward: [
        { index: 1, price: 6, rewards: bonus(12, DIAMOND, TICKET, SAUSAGE) },
        { index: 2, price: 30, rewards: bonus(30, DIAMOND, TICKET, HERO_BOX) },
        { index: 3, price: 98, rewards: bonus(70, TICKET, HERO_BOX, RED_CHIP) },
      ],
    },
  }),
  running(rechargeLadder)({
    code: Act.OpenServerRecharge, entrance: 3, day: 2, after: 13, title: "累计充值", banner: "每一份支持，都有回礼", look: ["gem-stone", "blue"],
    config: ({ free }) => [0, [[1, [[0, 1, free(0.3, 1 / 30)] as const, ...LADDER].map(([amount, stage, rewards], i) => [i + 1, amount, rewards, stage])]]],
  }),
  running(rechargeDays)({
    code: Act.RechargeTargetDay, entrance: 3, after: 13, days: 14, title: "充值天数", banner: "金额不限，天数越多礼越大", look: ["calendar", "green"],
    config: [0, [
      [1, 1, bonus(12, DIAMOND, TICKET)],
      [2, 3, bonus(24, TICKET, HERO_BOX)],
      [3, 5, bonus(36, TICKET, TOY_COIN)],
      [4, 7, bonus(60, HERO_BOX, RED_CHIP)],
    ]],
  }),
];
