import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { binding } from "@/rules/activity/binding";
import { running } from "../running";

export default running(binding)({
  code: Act.UserNameRecharge, entrance: 1, after: 15, day: 1, until: 7, title: "账号绑定", banner: "绑定手机，领取奖励", look: ["shield", "teal"],
  config: [[1, null, [[1, 1, 200], [3, 30000102, 3], [3, 30000203, 2]]]],
});
