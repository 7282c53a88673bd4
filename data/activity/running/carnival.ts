import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { carnival } from "@/rules/activity/carnival";
import { deed } from "../../task/deeds";
import { DIAMOND, FEAST, HERO_BOX, ORANGE_CHIP, packFor, RED_CHIP, SAUSAGE, TICKET, TOY_COIN, TREASURE_TICKET } from "../packs";
import { type Plan, running } from "../running";

type Things = Parameters<typeof packFor>[1][];
/** A day's name, what there is to do, and its packs: one for diamonds, one for yuan. */
type Day = [name: string, goals: [when: When, target: number][], diamonds: [price: number, thing: Things[0], num: number], yuan: [price: number, ...things: Things]];

const [DAYS, POINTS] = [7, 10];
/** The steps' shares of all points that a carnival has. */
const STEPS = [0.15, 0.35, 0.55, 0.75, 0.95];

const FIRST: Day[] = [
  ["初次冒险", [[When.HangUpSystemSection, 20], [When.HeroUpGradeTimes, 20], [When.ReceiveHangUpRewardTimes, 3]], [70, SAUSAGE, 10], [1, DIAMOND, SAUSAGE]],
  ["招募伙伴", [[When.HighGashaponTimes, 20], [When.HeroSubTypeNum, 6], [When.HangUpSystemSection, 30]], [140, TICKET, 2], [6, DIAMOND, TICKET]],
  ["水晶寻宝", [[When.CrystalTowerOpenTowerBox, 40], [When.ShopBuyTimes, 8], [When.HangUpChallengeTimes, 80]], [210, SAUSAGE, 30], [6, DIAMOND, FEAST]],
  ["玩具时间", [[When.ToyMakerEntryTimes, 15], [When.TouchGoldHand, 5], [When.ReceiveHangUpRewardTimes, 15]], [210, TOY_COIN, 3], [12, DIAMOND, TOY_COIN]],
  ["狗狗特训", [[When.HeroUpGradeTimes, 200], [When.ChampionTimes, 5], [When.HangUpSystemSection, 42]], [280, ORANGE_CHIP, 20], [18, DIAMOND, ORANGE_CHIP, FEAST]],
  ["满载而归", [[When.HighGashaponTimes, 60], [When.ShopBuyTimes, 25], [When.CrystalTowerOpenTowerBox, 120]], [350, TICKET, 5], [30, DIAMOND, TICKET, HERO_BOX]],
  ["终极狂欢", [[When.HangUpSystemSection, 60], [When.HangUpChallengeTimes, 300], [When.ChampionTimes, 12]], [490, HERO_BOX, 7], [68, TICKET, HERO_BOX, RED_CHIP]],
];

const SECOND: Day[] = [
  ["再次出发", [[When.ReceiveHangUpRewardTimes, 5], [When.ShopBuyTimes, 5], [When.HangUpChallengeTimes, 20]], [140, TICKET, 2], [6, DIAMOND, TICKET]],
  ["高朋满座", [[When.HighGashaponTimes, 20], [When.CrystalTowerOpenTowerBox, 40], [When.TouchGoldHand, 5]], [210, SAUSAGE, 30], [6, DIAMOND, SAUSAGE]],
  ["登塔之路", [[When.ChampionTimes, 8], [When.HeroUpGradeTimes, 60], [When.HangUpSystemSection, 75]], [210, ORANGE_CHIP, 15], [12, DIAMOND, ORANGE_CHIP]],
  ["玩具大师", [[When.ToyMakerEntryTimes, 30], [When.ShopBuyTimes, 20], [When.HangUpChallengeTimes, 100]], [210, TOY_COIN, 3], [12, DIAMOND, TOY_COIN]],
  ["神灯闪耀", [[When.CrystalTowerOpenTowerBox, 120], [When.ReceiveHangUpRewardTimes, 20], [When.TouchGoldHand, 15]], [320, TREASURE_TICKET, 3], [30, DIAMOND, TREASURE_TICKET]],
  ["群星集结", [[When.HighGashaponTimes, 80], [When.HeroUpGradeTimes, 150], [When.ChampionTimes, 20]], [350, HERO_BOX, 5], [30, DIAMOND, TICKET, HERO_BOX]],
  ["目标达成", [[When.HangUpSystemSection, 85], [When.HangUpChallengeTimes, 250], [When.ShopBuyTimes, 40]], [560, RED_CHIP, 16], [98, TICKET, HERO_BOX, RED_CHIP]],
];

const week = (run: Plan, days: readonly Day[]) =>
  running(carnival)({
    ...run, after: 14, days: DAYS, isOwn: true,
    help: "<@title>每日任务\n每天开启一页新任务和新礼包，之前的每一天都可以继续完成。\n<@title>积分奖励\n领取任务奖励可获得积分，积分达到后可领取进度奖励。\n<@title>结束时间\n最后一天结束后，未领取的奖励将会消失。",
    config({ free, sold }) {
      const goals = days.map(([, all]) => all);
      const most = POINTS * goals.flat().length;
      const [ofTask, ofDay] = [free(2.8, goals.flat().length), free(0.9, DAYS)];
      return {
        t_task: goals.flatMap((all, i) => all.map(([subType, target], at) => {
          const [desc, jumpModuleId] = deed(subType, target);
          return {
            code: 100 * (i + 1) + at + 2, days: i + 1, tabType: i + 1, target: JSON.stringify([target]), score: POINTS, subType, desc, jumpModuleId, rewards: ofTask,
          };
        })),
        t_tab_value: days.map(([tabBarTxt], i) => ({ type: i + 1, tabBarTxt })),
        t_gift_list: days.flatMap(([, , [price, [type, code], num], [yuan, ...things]], i) => [
          { id: 10 * i + 1, days: i + 1, limit: 1, name: "今日心意", costs: [], rewards: ofDay },
          { id: 10 * i + 2, days: i + 1, limit: 2, name: "钻石特惠", costs: [[1, 1, price]], rewards: [[type, code, num]] },
          { id: 10 * i + 3, days: i + 1, limit: 1, name: "狂欢礼包", product_id: sold(yuan), costs: [], rewards: packFor(1.25 * yuan, ...things) },
        ]),
        t_prog_reward: STEPS.map((part, i) => ({
          id: i + 1, num: POINTS * Math.round((part * most) / POINTS), rewards: free((2.4 * (i + 1)) / 15, 1, i === STEPS.length - 1 ? HERO_BOX : undefined),
        })),
        t_const: { showDayOffset: run.day! - 1 },
      };
    },
  });

export default [
  week({
    code: Act.SevenDayCarnival, day: 1, title: "七天狂欢嘉年华", banner: "每天一页新任务，攒积分，换大奖", look: ["party-popper", "pink"],
  }, FIRST),
  week({
    code: Act.SevenDayCarnival2, day: 8, title: "半月目标送福利", banner: "第二周，向着更远的目标出发", look: ["bullseye", "teal"],
  }, SECOND),
];
