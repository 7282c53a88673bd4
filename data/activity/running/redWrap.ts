import { redWrap } from "@/rules/activity/redWrap";
import { share } from "../../hangup/stages";
import { running } from "../running";

const CODE = 365;
const packet = (goods?: Parameters<typeof share>[2]) => ({ rewards: share(100000 + CODE, 0.5, { times: 1.5, ...goods }) });

export default running(redWrap)({
  code: CODE, after: 16, day: 1, title: "联盟红包", look: ["red-envelope", "red"],
  help: "<@title>联盟红包\n联盟成员会留下红包，每天可以领取三个。\n每个红包里有一种随机奖励。",
  config: { t_reward_n: [packet(), packet({ goods: [1, 4, 0.2] }), packet({ goods: [3, 30000101, 1] })] },
});
