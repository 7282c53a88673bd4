import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { pumpkins } from "@/rules/activity/pumpkins";
import { HERO_BOX } from "../packs";
import { running } from "../running";
import { task } from "../taskRun";

const WEEK = 7;

export default running(pumpkins)({
  code: Act.HalloweenSignIn, entrance: 16, after: 24, days: WEEK, title: "南瓜签到", banner: "每天点亮一个南瓜", look: ["jack-o-lantern", "orange"],
  help: "每天有两项任务，全部完成后点亮当天的南瓜，领取奖励。\n错过的日子可以补上。",
  config({ free }) {
    const [usual, last] = [free(1.2, WEEK - 1), free(1.3, 1, HERO_BOX)];
    return {
      days: Array.from({ length: WEEK }, (_, i) => ({
        tasks: [
          task(1001 + 10 * i, When.HangUpChallengeTimes, 4 * (i + 1), []),
          task(1002 + 10 * i, i % 2 ? When.ShopBuyTimes : When.ReceiveHangUpRewardTimes, 2 * (i + 1), []),
        ],
        rewards: i < WEEK - 1 ? usual : last,
      })),
    };
  },
});
