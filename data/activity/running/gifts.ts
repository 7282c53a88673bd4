import { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { giftRun } from "../giftRun";
import {
  DIAMOND, DUMPLING, FAIR_TICKET, FEAST, HERO_BOX, MOONCAKE, ORANGE_CHIP, packFor, RED_CHIP, SAUSAGE, TICKET, TOY_COIN, TREASURE_BOX,
  TREASURE_TICKET,
} from "../packs";

const [BY_AD, SPECIAL] = [1, 2];
const shelf = { entrance: 1, after: 12 } as const;

export default [
  giftRun({
    ...shelf, code: 6, days: 1, title: "特惠礼包", banner: "每天一份免费礼物，好价天天有", look: ["wrapped-gift", "red"],
    packs: [
      { title: "每日心意", free: 0.8 },
      { title: "看看再拿", free: 0.8, look: [BY_AD] },
      { title: "一元惊喜", price: 1, rewards: packFor(1.25, DIAMOND, SAUSAGE), look: [SPECIAL, "5折"] },
      { title: "火把补给", price: 6, rewards: packFor(6, DIAMOND, SAUSAGE, FEAST), limit: 2 },
      { title: "招募好时光", price: 12, rewards: packFor(12, DIAMOND, TICKET), limit: 2 },
      { title: "玩具箱", price: 30, rewards: packFor(30, DIAMOND, TOY_COIN, TICKET), limit: 3, needs: [UnlockType.HangUpSection, 17] },
    ],
  }),
  giftRun({
    ...shelf, code: 8006, days: 7, title: "每周礼包", banner: "一周一次，越囤越划算", look: ["package", "blue"],
    packs: [
      { title: "每周心意", free: 0.5 },
      { title: "周末狂欢", price: 30, rewards: packFor(30, DIAMOND, TICKET), limit: 2, look: [SPECIAL, "超值"] },
      { title: "狗将之友", price: 68, rewards: packFor(68, TICKET, HERO_BOX, ORANGE_CHIP), limit: 2 },
      { title: "玩具大师", price: 98, rewards: packFor(98, DIAMOND, TOY_COIN, TICKET), limit: 2, needs: [UnlockType.HangUpSection, 17] },
      { title: "神器秘藏", price: 128, rewards: packFor(128, TREASURE_TICKET, TREASURE_BOX, TICKET), needs: [UnlockType.HangUpSection, 25] },
    ],
  }),
  giftRun({
    ...shelf, code: 9006, days: 28, title: "每月礼包", banner: "每个月最丰盛的一餐", look: ["toolbox", "purple"],
    packs: [
      { title: "每月心意", free: 0.3 },
      { title: "月度招募", price: 98, rewards: packFor(98, DIAMOND, TICKET), limit: 2, look: [SPECIAL, "超值"] },
      { title: "红色传说", price: 198, rewards: packFor(198, TICKET, RED_CHIP, HERO_BOX), limit: 2 },
      { title: "神器宝库", price: 328, rewards: packFor(328, DIAMOND, TREASURE_BOX, TICKET), needs: [UnlockType.HangUpSection, 25] },
      { title: "全家大餐", price: 648, rewards: packFor(648, DIAMOND, TICKET, RED_CHIP, TREASURE_BOX) },
    ],
  }),
  ...([
    [85, 22, "周末礼包", "周末，就该吃好玩好", "sun", "yellow", "周末野餐", [SAUSAGE, FEAST, TICKET]],
    [86, 22, "月末礼包", "月底也要有惊喜", "crescent-moon", "night", "月末宝箱", [TREASURE_BOX, TREASURE_TICKET, TICKET]],
    [41, 19, "花灯礼包", "灯火最亮的地方，藏着礼物", "wrapped-gift", "red", "一锅汤圆", [DUMPLING, FAIR_TICKET, TICKET]],
    [7006, 13, "团圆礼包", "一家狗，整整齐齐", "wrapped-gift", "purple", "月饼礼盒", [MOONCAKE, FAIR_TICKET, TICKET]],
    [26006, 12, "星空礼包", "抬头看，礼物在发光", "shooting-star", "purple", "流星玩具", [TOY_COIN, DIAMOND, TICKET]],
    [130, 12, "心愿礼包", "许个愿，它就在这里", "shooting-star", "pink", "心愿伙伴", [ORANGE_CHIP, RED_CHIP, HERO_BOX]],
  ] as const).map(([code, entrance, title, banner, emoji, tone, own, things]) =>
    giftRun({
      code, entrance, after: 24, days: 7, title, banner, look: [emoji, tone],
      packs: [
        { title: "节日心意", free: 0.3 },
        { title: "节日小食", price: 6, rewards: packFor(6, DIAMOND, SAUSAGE, FEAST), limit: 5 },
        { title: "节日招募", price: 30, rewards: packFor(30, DIAMOND, TICKET), limit: 3 },
        { title: own, price: 68, rewards: packFor(68, ...things), limit: 3 },
        { title: "节日珍藏", price: 128, rewards: packFor(128, TICKET, HERO_BOX, TREASURE_TICKET), limit: 999 },
      ],
    }),
  ),
];
