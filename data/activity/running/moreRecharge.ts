import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { letterGift } from "@/rules/activity/letterGift";
import { rechargePages } from "@/rules/activity/rechargePages";
import { specialGoods } from "@/rules/activity/specialGoods";
import { daily } from "../../shop/goods";
import { DIAMOND, HERO_BOX, packFor, TICKET } from "../packs";
import { running } from "../running";

/** The spent money brings a quarter more. */
const PAGES = [6, 18, 30, 68, 128, 198];

/** What a region may run. In the local one only developers see it, but for the shops' goods, which the calendar has. */
export default [
  running(rechargePages)({
    code: Act.FirstRecharge, after: 12, title: "充值有礼", look: ["wrapped-gift", "pink"],
    config: PAGES.map((amount, i) => [i + 1, amount, packFor((amount - (PAGES[i - 1] ?? 0)) / 4, DIAMOND, i < 2 ? TICKET : HERO_BOX)]),
  }),
  running(letterGift)({
    code: Act.Vouchers2, entrance: 1, after: 13, title: "代金券", banner: "官网充值，福利更多", look: ["admission-tickets", "gold"],
    config: ({ free }) => ({ t_const: { sectionId: 13 }, t_reward: free(0.3, 1 / 7) }),
  }),
  running(letterGift)({
    code: Act.QqXyxRedPacket, after: 12, title: "专属红包", look: ["red-envelope", "red"],
    config: ({ free }) => ({ t_const: { sectionId: 0 }, t_reward: free(0.3, 1 / 7) }),
  }),
  running(specialGoods)({
    code: Act.CommonShopSpecialItem, entrance: 22, after: 24, days: 7, title: "商店精选", banner: "店里的好东西，别错过", look: ["shopping-cart", "teal"],
    config: [[Feature.ShopMystical2, daily.filter(({ price, currency }) => !currency && price >= 100).slice(0, 5).map(({ item }) => item)]],
  }),
];
