import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { privileges } from "@/rules/activity/privileges";
import { DIAMOND, FEAST, HERO_BOX, packFor, SAUSAGE, TICKET } from "../packs";
import { running } from "../running";

/** What the packs open: together worth twice what they cost. */
const DAYS: Triple[][] = [
  [[1, 1, 60]], [[3, 30000201, 6]], [[3, 30000102, 1]], [[1, 1, 80]], [[3, 30000203, 2]], [[3, 30000102, 1]], [[3, 30000303, 3], [3, 30000102, 3]],
];

export default running(privileges)({
  code: Act.SevenDayPrivileges, after: 24, day: 15, days: 7, isOwn: true, title: "七天特权", banner: "集齐礼包，天天有礼", look: ["crown", "gold"],
  help: "<@title>七天特权\n领取全部礼包后，七天里每天都能领取一份奖励，第七天最丰厚。\n错过的日子可以补领。",
  config: ({ free, sold }) => ({
    t_gift_list: [
      { id: 1, limit: 1, rewards: free(1) },
      { id: 2, limit: 2, costs: [[1, 1, 100]], rewards: packFor(4, SAUSAGE, FEAST) },
      { id: 3, limit: 1, product_id: sold(6), rewards: packFor(6, DIAMOND, TICKET) },
      { id: 4, limit: 1, product_id: sold(18), rewards: packFor(18, DIAMOND, TICKET, HERO_BOX) },
    ],
    // Pages from before an update read `day`.
    t_daily_reward: DAYS.map((rewards, i) => ({ day: i + 1, rewards })),
  }),
});
