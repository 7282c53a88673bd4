import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { consumer } from "@/rules/activity/consumer";
import { tasks } from "@/rules/activity/tasks";
import { HERO_BOX, SEED, TICKET } from "../packs";
import { running } from "../running";
import { type Goal, inChains, inRounds, rising, task } from "../taskRun";

const [WEEK, MONTH] = [7, 28];
const ROUNDS = 5;
/** What every round asks for. */
const GOALS: readonly Goal[] = [
  [When.HangUpChallengeTimes, 5, 20, 50],
  [When.ReceiveHangUpRewardTimes, 3, 10, 20],
  [When.TouchGoldHand, 1, 3, 5],
];

export default [
  running(tasks)({
    code: Act.FlashCapsuleHigh, entrance: 2, after: 24, days: WEEK, title: "招募狂欢", banner: "招募越多，奖励越丰厚", look: ["magic-wand", "purple"],
    // Of what is spent on recruiting a tenth comes back.
    config: inRounds([1, 2, 3].map((num) => [[TICKET[0], TICKET[1], num]]), [
      [When.HighGashaponTimes, 10, 60, 130],
      [When.HighGashaponTimes, 20, 80, 160],
      [When.HighGashaponTimes, 40, 100, 200],
    ]),
  }),
  running(tasks)({
    code: Act.MonthCommonTask, entrance: 11, after: 24, days: MONTH, title: "月度任务", banner: "一个月的努力，一轮一轮有回报",
    look: ["spiral-calendar", "blue"],
    config: ({ free }) => inRounds(rising(free, 1.5, 4, 4), [
      [When.ReceiveHangUpRewardTimes, 10, 33, 58, 93],
      [When.ShopBuyTimes, 10, 33, 58, 93],
      [When.HighGashaponTimes, 10, 33, 58, 93],
      [When.ChampionTimes, 3, 8, 13, 18],
    ]),
  }),
  ...([
    [Act.LanternCommonTask, 19, "花灯任务", "点亮花灯，走向终极大奖", "clipboard", "red"],
    [Act.FlashCapsuleHigh7010, 14, "花会寻宝", "一轮一轮，走向终极大奖", "blossom", "pink"],
  ] as const).map(([code, entrance, title, banner, emoji, tone]) =>
    running(tasks)({
      code, entrance, after: 24, days: WEEK, title, banner, look: [emoji, tone],
      config({ free }) {
        const goods = code === Act.FlashCapsuleHigh7010 ? SEED : undefined;
        const [rounds, all] = inRounds(rising(free, goods ? 2.5 : 1.2, 3, 3, goods), GOALS);
        const prize = free(1.3, 1, HERO_BOX);
        const [id, target, rewards, ...last] = all.at(-1)!;
        return [rounds, [...all.slice(0, -1), [id, target, [...prize, ...rewards], ...last]], 1, prize];
      },
    }),
  ),
  running(tasks)({
    code: 19010, entrance: 13, after: 24, days: WEEK, title: "赏月任务", banner: "下一轮有什么？先看一眼", look: ["moon-cake", "gold"],
    config: ({ free }) => inRounds(rising(free, 1.5, 3, 3), GOALS),
  }),
  running(tasks)({
    code: Act.OfferTask, entrance: 11, after: 24, days: WEEK, title: "悬赏任务", banner: "每完成一项，下一项更丰厚", look: ["scroll", "brown"],
    config: ({ free }) => inChains(rising(free, 1.5, 3, 3), [
      [When.HighGashaponTimes, 5, 20, 50],
      [When.ShopBuyTimes, 5, 15, 35],
      [When.ReceiveHangUpRewardTimes, 5, 15, 30],
    ]),
  }),
  running(tasks)({
    code: Act.NewMonthCommonTask, entrance: 11, after: 24, days: MONTH, title: "月度悬赏", banner: "每项任务都有下一步", look: ["world-map", "teal"],
    config: ({ free }) => inChains(rising(free, 1.5, 4, 3), [
      [When.HangUpChallengeTimes, 20, 60, 120, 200],
      [When.ToyMakerEntryTimes, 10, 30, 60, 100],
      [When.ConsumeDiamond, 1000, 4000, 10000, 20000],
    ]),
  }),
  running(tasks)({
    code: Act.CollectHero, entrance: 11, after: 24, day: 3, until: 10, title: "狗将集结", banner: "集齐狗将，领取奖励", look: ["dog-face", "orange"],
    config: ({ free }) => inChains(rising(free, 0.5, 2, 2 / 14), [
      [When.HeroSubTypeNum, 6, 10],
      [When.HighGashaponTimes, 20, 100],
    ]),
  }),
  running(tasks)({
    code: Act.LevelReward, entrance: 11, after: 24, day: 4, until: 14, title: "等级奖励", banner: "玩家升级，奖励跟上", look: ["chart-increasing", "green"],
    config({ free }) {
      const rewards = free(0.5, 4 / 14);
      return [1, [25, 50, 75, 100].map((level, i) => task(1001 + i, When.LevelUpRole, level, rewards))];
    },
  }),
  running(consumer)({
    code: Act.ConsumerReward2, entrance: 2, after: 24, days: MONTH, title: "消费有礼", banner: "花出去的钻石，还会带回礼物",
    help: "花费钻石会推进任务，领取全部奖励后开始下一轮。", look: ["money-bag", "yellow"],
    config({ free }) {
      const spent = rising(free, 2, 3, ROUNDS);
      return [
        [[1, 1], [2, 5]].map(([type = 1, times = 1]) => [
          type,
          spent.map((rewards, i) => task(1001 + 10 * type + i, When.ConsumeDiamond, 200 * times * (i + 1), rewards)),
        ]),
        [[null, null, null, null, 0, Feature.HeroGaCha, "xiaofei", null, "累计消费钻石", "每轮任务全部领取后，开始下一轮"]],
        [ROUNDS],
      ];
    },
  }),
];
