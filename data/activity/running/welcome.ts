import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { welcome, type WelcomeDay } from "@/rules/activity/welcome";
import { FAIR_TICKET, SAUSAGE } from "../packs";
import { running } from "../running";
import { RECALL_BANDS } from "./recall";

const shelf = { entrance: 5, after: 11, days: 7, isWelcome: true } as const;

/** Percent of the bonus by days; those with one have two rewards. */
const SHARES = [30, 0, 0, 30, 0, 0, 40];

export default [
  running(welcome)({
    ...shelf, place: 1, code: Act.RegressionSignin, title: "回归签到", banner: "欢迎回家！每天都有一份惊喜", look: ["house-with-garden", "orange"],
    help: "回来后的七天里，每来一天就能领取下一份奖励。\n<@title>充值回礼\n离开前的充值会变成钻石，在第1、4、7天随签到送到。",
    config({ free }) {
      const [small, large] = [free(0.5, 4), [...free(0.8, 3, SAUSAGE), ...free(0.7, 3, FAIR_TICKET)]];
      const days = SHARES.map((share, i): WelcomeDay => [i + 1, [i + 1], share ? large : small, When.LoginDay, `第${i + 1}天`, share, [1, 1]]);
      return [1, days, RECALL_BANDS];
    },
  }),
];
