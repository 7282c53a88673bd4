import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { dayOffers } from "@/rules/activity/dayOffers";
import { giftChain } from "@/rules/activity/giftChain";
import { groupBuy } from "@/rules/activity/groupBuy";
import { moneyBox } from "@/rules/activity/moneyBox";
import { DIAMOND, FEAST, HERO_BOX, packFor, RED_CHIP, SAUSAGE, TICKET, TOY_COIN, TREASURE_BOX, TREASURE_TICKET } from "../packs";
import { running } from "../running";

/** A day of tasks fills a hundred. */
const BOXES: [exp: number, yuan: number, rewards: Triple[]][] = [
  [100, 12, packFor(15, DIAMOND, TICKET)],
  [200, 30, packFor(37, DIAMOND, TICKET, SAUSAGE)],
  [300, 68, packFor(85, DIAMOND, TICKET, HERO_BOX)],
  [300, 98, packFor(122, DIAMOND, TICKET, RED_CHIP)],
];

const LEVELS: [yuan: number, rewards: Triple[]][] = [
  [6, packFor(6, DIAMOND, SAUSAGE)],
  [12, packFor(12, DIAMOND, TICKET)],
  [18, packFor(18, DIAMOND, TOY_COIN)],
  [30, packFor(37, DIAMOND, TICKET, FEAST)],
  [45, packFor(56, DIAMOND, TICKET, TREASURE_TICKET)],
  [68, packFor(85, DIAMOND, TICKET, HERO_BOX)],
  [98, packFor(122, DIAMOND, TICKET, TREASURE_BOX)],
];

const DAYS: [yuan: number, rewards: Triple[]][] = [
  [1, packFor(1.25, DIAMOND, SAUSAGE)],
  [3, packFor(3.5, DIAMOND, FEAST)],
  [6, packFor(7, DIAMOND, TICKET)],
  [6, packFor(7, DIAMOND, TOY_COIN)],
  [12, packFor(15, DIAMOND, TICKET, HERO_BOX)],
  [12, packFor(15, DIAMOND, TREASURE_TICKET)],
  [18, packFor(22, DIAMOND, TICKET, RED_CHIP)],
];

export default [
  running(moneyBox)({
    code: Act.MoneyBox, after: 13, day: 29, until: 42, title: "存钱罐", banner: "越玩越满的小猪", look: ["pig-face", "pink"],
    help: "<@title>存钱罐\n完成每日任务，小猪就会越来越满。\n存满后购买并打碎它，获得里面的全部奖励，然后换一只更大的小猪。",
    config: ({ sold }) => ({
      t_const: { percentTips1: "边玩边存", percentTips2: "超值五倍" },
      t_moneybox: BOXES.map(([exp, yuan, rewards], i) => ({ level: i + 1, exp, code: sold(yuan), rewards })),
    }),
  }),
  running(giftChain)({
    code: Act.ProgressiveGift, entrance: 11, after: 24, day: 43, until: 56, title: "阶梯特惠", banner: "一天一级，越往上越超值", look: ["ladder", "orange"],
    help: "<@title>阶梯特惠\n礼包需按等级依次购买，每天可购买一级。\n全部买完后，第二天从第一级重新开始。",
    config: ({ sold }) => ({ t_rewards: LEVELS.map(([yuan, rewards], i) => [i + 1, rewards, sold(yuan)]), t_tips: "每天可购买一级礼包" }),
  }),
  running(dayOffers)({
    code: Act.SmallGift, after: 24, days: 7, title: "每日一礼", banner: "七天七份特惠，一天比一天好", look: ["tear-off-calendar", "red"],
    config: ({ sold }) => DAYS.map(([yuan, rewards], i) => [i + 1, sold(yuan), rewards, null, null, 4 * yuan]),
  }),
  running(groupBuy)({
    code: Act.GroupBuying, entrance: 11, after: 24, days: 1, title: "大家来拼团", banner: "人越多，价越低", look: ["busts-in-silhouette", "green"],
    help: "<@title>拼团\n购买的玩家越多，价格越低，傍晚往往最划算。\n<@title>拼团礼物\n人数达到后，每位玩家都能免费领取。",
    config: ({ free }) => [
      [1, [[1, 1, 1000]], packFor(35, TICKET, HERO_BOX, SAUSAGE), 2, [[0, 10000], [8, 9000], [16, 8000], [24, 7000], [32, 6000]]],
      [[2, [], free(0.5), 1, 10], [3, [], free(0.5), 1, 24]],
    ],
  }),
];
