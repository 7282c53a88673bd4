import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { convene } from "@/rules/activity/convene";
import { tasks } from "@/rules/activity/tasks";
import { welcome, type SentDay } from "@/rules/activity/welcome";
import { giftRun } from "../giftRun";
import { DIAMOND, FAIR_TICKET, FEAST, packFor, SAUSAGE, TICKET, TOY_COIN } from "../packs";
import { running } from "../running";
import { inRounds } from "../taskRun";
import { RECALL_BANDS } from "./recall";

const [BY_AD, SPECIAL] = [1, 2];
const shelf = { entrance: 5, after: 11, days: 7, isWelcome: true } as const;

/** Percent of the bonus by days; those with one have two rewards. */
const SHARES = [30, 0, 0, 30, 0, 0, 40];

export default [
  running(welcome)({
    ...shelf, place: 1, code: Act.RegressionSignin, title: "回归签到", banner: "欢迎回家！每天都有一份惊喜", look: ["house-with-garden", "orange"],
    help: "回来后的七天里，每来一天就能领取下一份奖励。\n<@title>充值回礼\n离开前的充值会变成钻石，在第1、4、7天随签到送到。\n<@title>召回码\n朋友在“礼包码”里输入您的召回码，你们都会收到邮件送来的礼物，每位朋友一次。",
    config({ free }) {
      const [small, large] = [free(0.5, 4), [...free(0.8, 3, SAUSAGE), ...free(0.7, 3, FAIR_TICKET)]];
      const days = SHARES.map((share, i): SentDay => [i + 1, [i + 1], share ? large : small, When.LoginDay, `第${i + 1}天`, share, [1, 1]]);
      return [1, days, RECALL_BANDS];
    },
  }),
  running(tasks)({
    ...shelf, place: 2, code: Act.RegressionTask, title: "回归任务", banner: "活动活动爪子，慢慢找回状态", look: ["clipboard", "blue"],
    help: "完成一轮的全部任务并领取奖励后，下一轮开始，奖励也更丰厚。",
    config: ({ free }) => inRounds([free(0.4, 3), free(1.1, 3)], [
      [When.HangUpChallengeTimes, 5, 32],
      [When.HeroUpGradeTimes, 5, 27],
      [When.ReceiveHangUpRewardTimes, 2, 12],
    ]),
  }),
  running(convene)({
    code: Act.RegressionConvene, day: 1, title: "召回码", look: ["waving-hand", "yellow"],
    config: [[[1, 1, 100], [3, 30000102, 1]], [[1, 1, 50], [3, 30000201, 3]]],
  }),
  giftRun({
    ...shelf, place: 4, isDaily: true, code: Act.RegressionGift, title: "回归礼包", banner: "每天都有新的见面礼", look: ["wrapped-gift", "red"],
    help: "每份礼包每天零点都会重新开放。免费的那份别忘了拿！",
    packs: [
      { title: "每日见面礼", free: 0.25, goods: FAIR_TICKET },
      { title: "看看再拿", free: 0.25, goods: FAIR_TICKET, look: [BY_AD] },
      { title: "重逢大礼", price: 6, rewards: packFor(7.5, DIAMOND, SAUSAGE, FEAST), look: [SPECIAL, "超值"] },
      { title: "重新组队", price: 30, rewards: packFor(30, DIAMOND, TICKET), limit: 2 },
      { title: "新玩具", price: 68, rewards: packFor(68, TOY_COIN, TICKET), limit: 2, needs: [UnlockType.HangUpSection, 17] },
    ],
  }),
];
