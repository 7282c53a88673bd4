import { redWrap } from "@/rules/activity/redWrap";
import { PLAIN_TICKET } from "../packs";
import { running } from "../running";

export default running(redWrap)({
  code: 365, after: 16, day: 1, title: "联盟红包", look: ["red-envelope", "red"],
  help: "<@title>联盟红包\n联盟成员会留下红包，每天可以领取一个。\n每个红包里有一种随机奖励。",
  config: ({ free }) => ({ t_reward_n: [undefined, [1, 4, 0.2] as const, PLAIN_TICKET].map((goods) => ({ rewards: free(0.5, 0.5, goods) })) }),
});
