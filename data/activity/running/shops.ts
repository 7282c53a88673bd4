import type { Triple } from "@/config/table";
import { daySpecial } from "@/rules/activity/daySpecial";
import { exchange, exchangeTabs, type SentTab } from "@/rules/activity/exchange";
import { newGifts } from "@/rules/activity/newGifts";
import {
  DIAMOND, FEAST, HERO_BOX, ORANGE_CHIP, packFor, PLAIN_TICKET, RED_CHIP, SAUSAGE, TICKET, TOY_COIN, TREASURE_BOX, TREASURE_TICKET,
} from "../packs";
import { HANGER, invitation, MEDAL } from "../../summoner/items";
import { type Plan, running } from "../running";
import { BONE_COIN } from "./exchange";

const [GOLD, SHELLS] = [[1, 2], [1, 21]] as const;
/** Tenths of the price that the usual shops ask. */
const DISCOUNT = 0.7;
const item = ([type, code]: readonly [number, number, number], num: number): Triple => [type, code, num];
const diamonds = (num: number): Triple[] => [[1, 1, num]];

// Gifts of the day for money, of which the first opens all others

const SPECIALS: [title: string, yuan: number, rewards: Triple[]][] = [
  ["全家福礼包", 30, packFor(12, DIAMOND, TICKET)],
  ["招募特惠", 12, packFor(12, TICKET, DIAMOND)],
  ["玩具特惠", 12, packFor(12, TOY_COIN, DIAMOND)],
  ["神器特惠", 18, packFor(18, TREASURE_TICKET, DIAMOND)],
];
const ALL = 101;

const special = running(daySpecial)({
  code: 366, entrance: 22, after: 24, days: 1, title: "每日特惠", banner: "买下全家福，今天的特惠都归你", look: ["shopping-bags", "orange"],
  config: ({ free, sold }) => ({
    t_const: { specialIdFree: ALL, specialId: SPECIALS.slice(1).map((_, i) => ALL + 1 + i) },
    t_gifts: [
      { g_id: 100, name: "免费宝箱", rewards: free(0.5) },
      ...SPECIALS.map(([name, yuan, rewards], i) => ({ g_id: ALL + i, s_id: sold(yuan), name, rewards })),
    ],
  }),
});

// Gifts of the day for money, diamonds or nothing

const newGift = running(newGifts)({
  code: 369, entrance: 22, after: 24, days: 1, title: "新鲜礼包", banner: "每天一批，先到先得", look: ["basket", "green"],
  config: ({ free, sold }) => ({
    t_gift_list: [
      { id: 1, limit: 1, name: "", rewards: free(0.5) },
      { id: 2, limit: 1, name: "今日头条", rewards: packFor(6, DIAMOND, FEAST), product_id: sold(6), discount: "超值" },
      { id: 3, limit: 3, name: "香肠拼盘", rewards: [item(SAUSAGE, 10)], costs: diamonds(100 * DISCOUNT) },
      { id: 4, limit: 3, name: "招募小包", rewards: [item(TICKET, 2)], costs: diamonds(200 * DISCOUNT) },
      { id: 5, limit: 2, name: "狗将碎片包", rewards: packFor(18, HERO_BOX, ORANGE_CHIP), product_id: sold(18) },
    ],
  }),
});

// What the player holds for other things

type Goods = [title: string, reward: Triple, price: Triple, limit: number];

const tab = (from: number, name: string, gift: Triple[], ...goods: Goods[]): SentTab => [
  [...(gift.length ? [[from, gift, [[1, 1, 0]], 1, null, ""] as const] : []), ...goods.map(([title, reward, price, limit], i) => [from + 1 + i, [reward], [price], limit, null, title] as const)],
  name,
];
const priced = (coin: number) => (reward: Triple, num: number, limit: number): Goods => ["", reward, [3, coin, num], limit];
const [forCoins, forBones] = [priced(33000002), priced(BONE_COIN)];
const TOY = 9;
const inDiamonds = (title: string, thing: typeof TICKET, num: number, limit: number): Goods => [
  title, item(thing, num), [1, 1, Math.round(num * thing[2] * DISCOUNT)], limit,
];
const diamondGifts = running(exchangeTabs)({
  code: 38, entrance: 22, after: 24, days: 7, title: "钻石礼包", banner: "同样的钻石，更多的惊喜", look: ["gem-stone", "blue"],
  config: ({ free }) => [
    tab(11, "招募", free(0.4), inDiamonds("招募三连", TICKET, 3, 5), inDiamonds("招募十连", TICKET, 10, 2), inDiamonds("橙色碎片包", ORANGE_CHIP, 20, 2)),
    tab(21, "收藏", [], inDiamonds("玩具代币包", TOY_COIN, 3, 3), inDiamonds("神灯转换包", TREASURE_TICKET, 1, 3), inDiamonds("神器自选包", TREASURE_BOX, 1, 2)),
    tab(31, "补给", [], inDiamonds("香肠大礼包", SAUSAGE, 30, 5), inDiamonds("大餐礼包", FEAST, 5, 3)),
  ],
});

const market = ({ gift = 0.3, ...run }: Plan & { gift?: number }, ...goods: Goods[]) =>
  running(exchange)({
    ...run,
    config: ({ free }) => [
      [1, free(gift), [], 1, ""], ...goods.map(([title, reward, price, limit], i) => [i + 2, [reward], [price], limit, title] as const),
    ],
  });

export default [
  special,
  newGift,
  diamondGifts,
  market(
    { code: 3028, entrance: 22, after: 31, days: 7, title: "渔港集市", banner: "用渔币换来大海的礼物", look: ["anchor", "teal"] },
    ["渔夫的香肠", item(SAUSAGE, 5), [...SHELLS, 300], 10],
    ["渔夫的邀请", item(TICKET, 1), [...SHELLS, 800], 5],
    ["海底玩具", item(TOY_COIN, 1), [...SHELLS, 800], 5],
    ["沉船神器", item(TREASURE_BOX, 1), [...SHELLS, 2500], 1],
  ),
  market(
    { code: 88, entrance: 22, after: 24, days: 7, title: "金币集市", banner: "金币太多？这里有好东西", look: ["coin", "brown"] },
    ["金灿灿的香肠", item(SAUSAGE, 5), [...GOLD, 200000], 5],
    ["金灿灿的邀请", item(TICKET, 1), [...GOLD, 500000], 5],
    ["金灿灿的玩具", item(TOY_COIN, 1), [...GOLD, 500000], 3],
    ["红色碎片", item(RED_CHIP, 2), [...GOLD, 600000], 3],
  ),
  market(
    { code: 122, entrance: 22, after: 24, days: 14, title: "琳琅集市", banner: "想要哪个玩具，就带哪个回家", look: ["teddy-bear", "brown"] },
    forCoins([TOY, 60000401, 1], 8, 1), forCoins([TOY, 60000601, 1], 6, 2), forCoins([TOY, 60000101, 1], 6, 2),
    forCoins([TOY, 60000301, 1], 3, 3), forCoins([3, 33000004, 5], 1, 20), forCoins([3, 33000003, 50], 1, 20),
  ),
  ...([[1122, 22], [29, 12]] as const).map(([code, entrance]) =>
    market(
      { code, entrance, after: 24, days: 14, title: "节日使者", banner: "用骨头币换来庆典的纪念", look: ["circus-tent", "red"] },
      forBones([3, HANGER, 1], 50, 4), forBones([3, invitation(6), 1], 75, 2), forBones([3, 30000193, 1], 90, 1),
      forBones(item(HERO_BOX, 1), 60, 5), forBones(item(FEAST, 1), 38, 9999), forBones([3, MEDAL, 1], 38, 5),
    ),
  ),
  market(
    { gift: 0.5, code: 2122, entrance: 12, after: 24, days: 7, title: "缤纷集市", banner: "罐子敲开了，骨头币往哪花？", look: ["circus-tent", "yellow"] },
    forBones(item(TICKET, 1), 63, 5), forBones(item(HERO_BOX, 1), 60, 5), forBones(item(RED_CHIP, 2), 63, 3), forBones(item(SAUSAGE, 2), 13, 20),
  ),
  market(
    { gift: 0.5, code: 43, after: 24, days: 7, title: "灯会使者", banner: "用骨头币换些节日好礼", look: ["red-paper-lantern", "orange"] },
    forBones(item(TICKET, 1), 63, 5), forBones([3, HANGER, 1], 50, 4), forBones([3, invitation(6), 1], 75, 2), forBones(item(TREASURE_TICKET, 1), 94, 2),
    forBones(item(FEAST, 1), 38, 10), forBones(item(SAUSAGE, 2), 13, 20),
  ),
  running(exchange)({
    code: 89, entrance: 22, after: 24, days: 7, title: "以物易物", banner: "用得上的留下，用不上的换走", look: ["handshake", "purple"],
    config: [
      [1, [item(TICKET, 1)], [item(PLAIN_TICKET, 20), item(SAUSAGE, 8)], 10, "招募券升级"],
      [2, [item(FEAST, 1)], [[3, 30000202, 2], [3, 30000201, 2]], 10, "大厨秘方"],
      [3, [item(TOY_COIN, 1)], [[3, 33000001, 5], [1, 2, 100000]], 5, "代币升级"],
      [4, [item(RED_CHIP, 3)], [[3, 31002005, 10], [1, 2, 300000]], 5, "碎片升级"],
    ],
  }),
];
