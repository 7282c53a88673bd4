import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { growth } from "@/rules/activity/growth";
import { DIAMOND, FEAST, packFor, SAUSAGE, TICKET } from "../packs";
import { type Plan, running } from "../running";
import { rising } from "../taskRun";

const [WEEK, CARES_A_DAY] = [7, 3];
/** Pays for growing faster; markets sell it. */
export const FERTILIZER = 50036301;
const STEPS = [200, 600, 1000, 1600, 2400, 3200];
const PACKS = [["初芽礼包", 200, 6], ["成长礼包", 600, 18], ["参天礼包", 2400, 30]] as const;

const garden = (run: Omit<Plan, "days" | "after" | "boards" | "help">) =>
  running(growth)({
    ...run, after: 31, days: WEEK, boards: [RankType.RankingTypeGuildCultivate],
    help: "1.联盟成员每天可以照料三次。\n2.使用肥料可以让它长得更快，次数不限。\n3.成长值是大家共有的，达标后每位成员都可以领取奖励。",
    config({ free, sold }) {
      const [care, steps] = [free(1, WEEK * CARES_A_DAY), rising(free, 1.5, STEPS.length, 1)];
      return {
        t_const: { tree_section: [600, 2400], event_limit: CARES_A_DAY, muck_item: FERTILIZER },
        t_care: care,
        t_prog_reward: STEPS.map((num, i) => ({ id: i + 1, num, rewards: steps[i]! })),
        t_gift_list: PACKS.map(([name, condition, yuan], i) => ({
          id: 101 + i, product_id: sold(yuan), condition, limit: 2, name, rewards: packFor(1.25 * yuan, DIAMOND, i ? TICKET : SAUSAGE, FEAST),
        })),
      };
    },
  });

export default [
  garden({ code: Act.GuildCultivate, entrance: 15, title: "世界之树", banner: "一个联盟，一棵树", look: ["deciduous-tree", "green"] }),
  garden({ code: 1363, entrance: 16, title: "庆典蛋糕", banner: "不给糖，就一起做个大蛋糕", look: ["birthday-cake", "orange"] }),
  garden({ code: 2363, entrance: 17, title: "感恩烤鸡", banner: "外面下着雪，炉上烤着鸡", look: ["meat-on-bone", "blue"] }),
  garden({ code: 3363, entrance: 18, title: "新春花树", banner: "浇一浇，开满枝", look: ["cherry-blossom", "pink"] }),
  garden({ code: 4363, entrance: 20, title: "加油汤圆", banner: "吃饱了，才有力气比赛", look: ["cooked-rice", "green"] }),
  garden({ code: 5363, entrance: 21, title: "生日之树", banner: "树又长高一岁", look: ["evergreen-tree", "teal"] }),
];
