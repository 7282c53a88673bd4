import type { Triple } from "@/config/table";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TriggerGiftsTriggerType_Common_Enum as Trigger } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { GiftType, newRole, noRecharge, passGift, taskGift, triggerGift } from "@/rules/activity/timedOffers";
import { HOUR } from "@/rules/serverZone";
import { giftRun } from "../giftRun";
import { DIAMOND, FEAST, HERO_BOX, ORANGE_CHIP, packFor, RED_CHIP, SAUSAGE, TICKET, TOY_COIN, TREASURE_BOX, TREASURE_TICKET } from "../packs";
import { type Plan, running } from "../running";

type Things = Parameters<typeof packFor>[1][];
type Deal = readonly [yuan: number, ...things: Things];

/** What ends within hours holds a quarter more than other packs. */
const deal = ([yuan, ...things]: Deal): Triple[] => packFor(1.25 * yuan, ...things);

const MODES: [GiftType, Deal][] = [
  [GiftType.PassGift, [30, DIAMOND, TICKET, SAUSAGE]],
  [GiftType.ValleyGuardBattleGift, [30, TICKET, TREASURE_TICKET]],
  [GiftType.AbyssLabyrinthGift, [68, TICKET, HERO_BOX, RED_CHIP]],
];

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
const taskRun = (run: Plan) =>
  running(taskGift)({
    ...run, after: 24, days: 7,
    config: ({ sold }) => [0, 0, 0, 0, 0, TASKS.map(([title, avatar, when, target, offer], i) => [
      i + 1, sold(offer[0]), null, deal(offer), null, null, 5, avatar, title, when, target,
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

export default [
  running(passGift)({
    code: Act.PassGift, day: 1, after: 12, title: "限时乐惠", look: ["stopwatch", "blue"],
    config: ({ sold }) => MODES.map(([type, offer]) => [type, sold(offer[0]), null, deal(offer)]),
  }),
  running(newRole)({
    code: Act.NewRole, day: 1, until: 7, after: 13, title: "新手特惠", look: ["seedling", "green"],
    config: ({ sold }) => FIRST_DAYS.map(([day, title, picture, offer], i) => [
      i + 1, sold(offer[0]), day, deal(offer), null, picture, title, 5 * offer[0],
    ]),
  }),
  taskRun({ code: Act.CommonTaskGift, title: "活动礼包", look: ["party-popper", "purple"] }),
  taskRun({ code: ActCodeEnum.Act7044, title: "节日惊喜", look: ["confetti-ball", "pink"] }),
  running(triggerGift)({
    code: Act.TriggerGifts, day: 1, after: 14, title: "成长礼包", look: ["seedling", "teal"],
    config: ({ sold }) => [GROWTH.map(([code, trigger, level, title, offer]) => [
      code, sold(offer[0]), deal(offer), 6 * HOUR, title, trigger, level,
    ])],
  }),
  running(noRecharge)({
    code: Act.NoRechargeGift, day: 22, until: 28, after: 20, title: "幸运礼包", look: ["four-leaf-clover", "green"],
    config: ({ sold }) => [[1, sold(1), packFor(3, DIAMOND, TICKET), "幸运降临", 12]],
  }),
  giftRun({
    code: Act.DiscountGiftBag, entrance: 22, after: 24, days: 7, title: "折扣礼包", banner: "装满一整袋，只在这一周", look: ["shopping-bags", "red"],
    packs: [
      { title: "小袋装", price: 12, rewards: packFor(15, DIAMOND, SAUSAGE, TICKET), limit: 2, look: [2, "8折"] },
      { title: "大袋装", price: 68, rewards: packFor(85, TICKET, HERO_BOX, FEAST), limit: 2 },
      { title: "珍藏袋", price: 198, rewards: packFor(250, TICKET, RED_CHIP, TREASURE_BOX) },
    ],
  }),
];
