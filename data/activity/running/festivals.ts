import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { production } from "@/rules/activity/production";
import { tasks } from "@/rules/activity/tasks";
import { festivalPacks } from "@/rules/activity/timedOffers";
import { HOUR } from "@/rules/serverZone";
import { DIAMOND, DUMPLING, FAIR_TICKET, FEAST, HERO_BOX, MOONCAKE, packFor, RED_CHIP, TICKET } from "../packs";
import { type Plan, running } from "../running";
import { inRounds } from "../taskRun";

const WEEK = 7;
const [DIAMONDS, GREEN, BLUE, PURPLE, ORANGE] = [1, 2, 3, 4, 5];
const fair = { after: 24, days: WEEK } as const;

/** One every two hours, and up to eight times as many for diamonds and for who recharges. */
const make = (run: Plan, thing: typeof MOONCAKE, icons: string, names: readonly [string, string, string, string]) =>
  running(production)({
    ...run,
    config: ({ free }) => [
      free(1, (WEEK * 24) / 2, thing),
      [
        [1, 2 * HOUR, 0, 0, icons, GREEN, names[0]], [2, HOUR, DIAMONDS, 0, icons, BLUE, names[1]],
        [3, HOUR / 2, 0, 30, icons, PURPLE, names[2]], [4, HOUR / 4, 0, 198, icons, ORANGE, names[3]],
      ],
      [[DIAMONDS, [[1, 1, 60]]]],
    ],
  });

const PACKS: [yuan: number, rewards: Triple[]][] = [
  [6, packFor(7, DIAMOND, FEAST)],
  [30, packFor(37, DIAMOND, TICKET, HERO_BOX)],
  [98, packFor(122, TICKET, HERO_BOX, RED_CHIP)],
];
const WORTH = 5;
const packs = (run: Plan) =>
  running(festivalPacks)({
    ...run, config: ({ sold }) => PACKS.map(([yuan, rewards], i) => [i + 1, sold(yuan), null, rewards, null, null, null, WORTH]),
  });

/** All behind the squares of two festivals that has no other place. */
export default [
  make({
    ...fair, code: Act.CutDownTrees, title: "月桂树", banner: "斧头越好，月饼掉得越快", look: ["deciduous-tree", "green"],
    help: "月桂树每隔一段时间掉下一个月饼，攒着慢慢收。\n更好的斧头掉得更快。",
  }, MOONCAKE, "skill/axe", ["木斧头", "铁斧头", "银斧头", "金斧头"]),
  make({
    ...fair, code: Act.LanternPray, title: "汤圆工坊", banner: "锅越好，汤圆做得越快", look: ["cooking", "orange"],
    help: "工坊每隔一段时间做好一个汤圆，攒着慢慢收。\n更好的锅做得更快。",
  }, DUMPLING, "item/dumpling", ["小汤锅", "铁汤锅", "银汤锅", "金汤锅"]),
  packs({ ...fair, code: Act.NewRole1016, title: "团圆特惠", look: ["wrapped-gift", "red"] }),
  packs({ ...fair, code: Act.LanternNewRole, title: "花灯特惠", look: ["wrapped-gift", "orange"] }),
  running(tasks)({
    code: Act.LanternDailyCommonTask, after: 24, days: 1, title: "灯会任务", banner: "每天完成任务，带走庆典券", look: ["clipboard", "orange"],
    config: ({ free }) => inRounds([free(2.5, 4, FAIR_TICKET)], [
      [When.TouchGoldHand, 1],
      [When.ReceiveHangUpRewardTimes, 2],
      [When.HangUpChallengeTimes, 3],
      [When.ShopBuyTimes, 2],
    ]),
  }),
];
