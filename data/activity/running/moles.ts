import type { Triple } from "@/config/table";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { moles, type MolesConfig } from "@/rules/activity/moles";
import { DIAMOND, FAIR_TICKET, packFor, SAUSAGE, TICKET } from "../packs";
import { type Plan, running, type Till } from "../running";
import { BONE_COIN } from "./exchange";

const [type, item] = FAIR_TICKET;
const coins = (num: number): Triple => [3, BONE_COIN, num];

/** With queens and kings a strike brings on average what its ticket is worth. */
const DROPS: MolesConfig["t_drop"] = [
  { rewards: [[1, 1, 3]], weight: 50 },
  { rewards: [coins(1)], weight: 20 },
  { rewards: [coins(2)], weight: 20 },
  { rewards: [coins(5)], weight: 6 },
  { rewards: [[1, 1, 8]], weight: 4 },
  { rewards: [[3, 30000201, 1]], weight: 3 },
];

const config = ({ sold }: Till): MolesConfig => ({
  t_const: {
    cost: [[type, item, 1]], hit_num_q: 30, hit_num_k: 90, need_num_q: 4, need_num_k: 8,
    reward_q: [[1, 1, 12], coins(8)], reward_k: [[1, 1, 30], coins(20)], ext_code: Act.FestivalExchangeShop,
  },
  t_gifts: [{ g_id: 101, rewards: [[type, item, 12]], name: "小礼包", icon: "item/fair_ticket", costs: [[1, 1, 45]] }],
  t_gift: [
    { g_id: 10100, s_id: sold(6), rewards: packFor(8, FAIR_TICKET, DIAMOND), name: "门票礼包", icon: "item/fair_ticket" },
    { g_id: 10101, s_id: sold(30), rewards: packFor(40, FAIR_TICKET, TICKET, SAUSAGE), name: "丰收礼包", icon: "item/gift" },
  ],
  t_drop: DROPS,
});

const garden = (run: Pick<Plan, "code" | "entrance" | "title" | "banner" | "look" | "help">) =>
  running(moles)({ ...run, after: 24, days: 7, boards: [RankType.RankingTypeWhac], config });

const HELP = "每次敲击消耗一张庆典券。打中的地鼠会掉落奖励，有时整排一起倒下。敲击三十次会引出鼠后，九十次会引出鼠王：先打败它们，才能继续敲普通地鼠。";

export default [
  garden({ code: Act.WhacMole, entrance: 15, title: "欢乐打地鼠", banner: "敲晕地鼠，引出鼠后", look: ["hamster", "green"], help: HELP }),
  garden({ code: Act.WhacMole1, entrance: 16, title: "南瓜捉迷藏", banner: "回旋镖飞向偷瓜的地鼠", look: ["mouse-face", "orange"], help: HELP }),
  garden({
    code: ActCodeEnum.Act2362, entrance: 19, title: "灯笼阵", banner: "吹灭灯笼，引出灯后", look: ["red-paper-lantern", "red"],
    help: "每次吹灯消耗一张庆典券。吹灭的灯笼会掉落奖励，有时整排一起熄灭。吹灯三十次会引出灯后，九十次会引出灯王：先吹灭它们，才能继续吹普通灯笼。",
  }),
];
