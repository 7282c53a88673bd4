import { signIn } from "@/rules/activity/signIn";
import { running } from "../running";

export default running(signIn)({
  code: 8, entrance: 1, after: 11, day: 1, days: 14, title: "签到", banner: "每天来看看，都有奖励",
  look: ["calendar", "blue"],
  config: [
    [1, 1, 10], [3, 30000002, 50], [3, 30000101, 2], [1, 1, 20], [3, 30000201, 2], [3, 30000002, 100], [3, 30000102, 1],
    [1, 1, 10], [3, 30000002, 50], [3, 30000101, 2], [1, 1, 20], [3, 30000201, 2], [3, 30000002, 100], [3, 30000102, 1],
  ],
});
