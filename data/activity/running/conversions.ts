import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { conversion } from "@/rules/activity/conversion";
import { encounter } from "@/rules/activity/encounter";
import { running } from "../running";

const [SAUSAGE, STEAK, FEAST, FINE_TICKET] = [30000201, 30000202, 30000203, 30000102];
const diamonds = (num: number): Triple[] => [[1, 1, num]];

/** Favour costs as many diamonds' worth of food; about half of it comes back. */
const levels = [0, 40, 120, 240, 400];
const rewards: Triple[][] = [[], diamonds(20), diamonds(40), diamonds(60), [[3, FINE_TICKET, 1]]];
const heroes = [1007, 1009];

export default [
  running(encounter)({
    code: Act.HeroEncounter, entrance: 2, after: 24, days: 14, title: "狗将奇遇", banner: "送礼物交朋友，让爱犬变成它的模样",
    look: ["red-heart", "pink"],
    help: "1.送出礼物可以提升好感度，好感度升级后可领取奖励。\n2.好感度满级后，可以让一位红色狗将变成它的模样，等级、星级、装备和阵位全部保留。\n3.活动期间可以随时回溯。",
    config: {
      t_hero: heroes.map((subType, i) => ({ h_id: i + 1, subType })),
      t_upLv: levels.map((num, i) => ({ lv: i + 1, num })),
      t_gift: heroes.flatMap((_, hero) => rewards.map((list, i) => ({ h_id: hero + 1, g_id: 100 * (hero + 1) + i, lv: i + 1, rewards: list }))),
      t_const: { giftList: [[SAUSAGE, 10], [STEAK, 30], [FEAST, 60]], cost: diamonds(500) },
    },
  }),
  running(conversion)({
    code: Act.ConvertHero, entrance: 11, after: 30, days: 7, title: "狗将转换", banner: "心爱的狗将，继承全部培养",
    look: ["counterclockwise-arrows-button", "teal"],
    help: "1.选择两位红色狗将，它们会互换模样，等级、星级、装备和阵位全部保留。\n2.转换后可以随时回溯。\n3.回溯不会返还转换时消耗的道具。",
    config: { t_const: { cost: diamonds(1000), spend: diamonds(300) } },
  }),
];
