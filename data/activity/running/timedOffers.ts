import type { Triple } from "@/config/table";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TriggerGiftsTriggerType_Common_Enum as Trigger } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { GiftType, newRole, noRecharge, passGift, type TaskGift, taskGift, triggerGift } from "@/rules/activity/timedOffers";
import { giftRun } from "../giftRun";
import { DIAMOND, FEAST, HERO_BOX, ORANGE_CHIP, packFor, RED_CHIP, SAUSAGE, TICKET, TOY_COIN, TREASURE_BOX, TREASURE_TICKET } from "../packs";
import { goodsOf, type Run, running } from "../running";

type Things = Parameters<typeof packFor>[1][];
type Deal = readonly [yuan: number, ...things: Things];

/** What ends within hours holds a quarter more than other packs. */
const deal = ([yuan, ...things]: Deal): Triple[] => packFor(1.25 * yuan, ...things);
const priced = (code: number, deals: readonly Deal[]): Run["goods"] => Object.fromEntries(deals.map(([yuan], i) => [goodsOf(code, i + 1), yuan]));

const MODES: Deal[] = [[30, DIAMOND, TICKET, SAUSAGE], [30, TICKET, TREASURE_TICKET], [68, TICKET, HERO_BOX, RED_CHIP]];

const FIRST_DAYS: [day: number, title: string, picture: string, offer: Deal][] = [
  [1, "初来乍到", "green", [1, DIAMOND, SAUSAGE]],
  [2, "招募好时机", "blue", [6, DIAMOND, TICKET]],
  [4, "伙伴集结", "purple", [12, TICKET, HERO_BOX]],
  [6, "满载而归", "gold", [30, DIAMOND, TICKET, FEAST]],
];

const TASKS: [title: string, avatar: number, when: When, target: number, offer: Deal][] = [
  ["招募礼包", 1005, When.HighGashaponTimes, 20, [30, TICKET, DIAMOND]],
  ["玩具礼包", 1008, When.ToyMakerEntryTimes, 20, [30, TOY_COIN, DIAMOND]],
  ["早安礼包", 1007, When.LoginDay, 1, [6, SAUSAGE, FEAST, DIAMOND]],
];
const taskRun = (run: Pick<Run, "code" | "title" | "look" | "day">): Run<typeof taskGift> =>
  running(taskGift)({
    ...run, after: 24, days: 7, goods: priced(run.code, TASKS.map(([, , , , offer]) => offer)),
    config: [0, 0, 0, 0, 0, TASKS.map(([title, avatar, when, target, offer], i): TaskGift => [
      i + 1, goodsOf(run.code, i + 1), null, deal(offer), title, null, 5, avatar, when, target,
    ]), 1],
  });

/** Whatever is not the player's own level is that of the best dog. */
const [DOGS, PLAYER] = [2, Trigger.TeamLevelUp];
const GROWTH: [code: number, trigger: number, level: number, title: string, offer: Deal][] = [
  [101, PLAYER, 20, "训练家礼包", [6, DIAMOND, TICKET]],
  [102, PLAYER, 40, "训练家礼包", [30, DIAMOND, TICKET, HERO_BOX]],
  [103, PLAYER, 60, "训练家礼包", [68, DIAMOND, TICKET, RED_CHIP]],
  [201, DOGS, 20, "狗将礼包", [6, SAUSAGE, ORANGE_CHIP]],
  [202, DOGS, 50, "狗将礼包", [30, SAUSAGE, FEAST, ORANGE_CHIP]],
  [203, DOGS, 100, "狗将礼包", [68, FEAST, RED_CHIP, TICKET]],
];

const LUCKY: Deal = [1, DIAMOND, TICKET];

export default [
  running(passGift)({
    code: Act.PassGift, day: 1, after: 12, title: "限时乐惠", look: ["stopwatch", "blue"], goods: priced(Act.PassGift, MODES),
    config: [GiftType.PassGift, GiftType.ValleyGuardBattleGift, GiftType.AbyssLabyrinthGift].map((type, i) => [
      type, goodsOf(Act.PassGift, i + 1), null, deal(MODES[i]!),
    ] as const),
  }),
  running(newRole)({
    code: Act.NewRole, day: 1, after: 13, title: "新手特惠", look: ["seedling", "green"], goods: priced(Act.NewRole, FIRST_DAYS.map(([, , , offer]) => offer)),
    config: FIRST_DAYS.map(([day, title, picture, offer], i) => [
      i + 1, goodsOf(Act.NewRole, i + 1), day, deal(offer), null, picture, title, 5 * offer[0],
    ] as const),
  }),
  taskRun({ code: Act.CommonTaskGift, day: 7, title: "活动礼包", look: ["party-popper", "purple"] }),
  taskRun({ code: ActCodeEnum.Act7044, title: "节日惊喜", look: ["confetti-ball", "pink"] }),
  running(triggerGift)({
    code: Act.TriggerGifts, day: 1, after: 14, title: "成长礼包", look: ["seedling", "teal"],
    goods: priced(Act.TriggerGifts, GROWTH.map(([, , , , offer]) => offer)),
    config: [GROWTH.map(([code, trigger, level, title, offer], i) => [
      code, goodsOf(Act.TriggerGifts, i + 1), deal(offer), 6 * 3600, title, trigger, level,
    ] as const)],
  }),
  running(noRecharge)({
    code: Act.NoRechargeGift, day: 3, after: 20, title: "幸运礼包", look: ["four-leaf-clover", "green"], goods: priced(Act.NoRechargeGift, [LUCKY]),
    config: [[1, goodsOf(Act.NoRechargeGift), packFor(3, ...(LUCKY.slice(1) as Things)), "幸运降临", 12]],
  }),
  giftRun({
    code: Act.DiscountGiftBag, entrance: 2, after: 24, day: 14, days: 7, title: "折扣礼包", banner: "装满一整袋，只在这一周", look: ["shopping-bags", "red"],
    packs: [
      { title: "小袋装", price: 12, rewards: packFor(15, DIAMOND, SAUSAGE, TICKET), limit: 2, look: [2, "8折"] },
      { title: "大袋装", price: 68, rewards: packFor(85, TICKET, HERO_BOX, FEAST), limit: 2 },
      { title: "珍藏袋", price: 198, rewards: packFor(250, TICKET, RED_CHIP, TREASURE_BOX) },
    ],
  }),
];
