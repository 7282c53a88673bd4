import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { replacement } from "@/rules/activity/replacement";
import { DUST, RUNE } from "../../rune/runes";
import { running } from "../running";

const shared = {
  help: "1.放入一个没有佩戴的符文，选择同等级的其他符文，即可置换。\n2.6级符文置换时可以重新选择自选属性。",
  config: [[RUNE], [[3, DUST, 200]]],
} as const;

export default [
  running(replacement)({
    ...shared, code: Act.Replacement, entrance: 2, after: 32, days: 7, title: "符文置换", banner: "不合适的符文，换成想要的那一个", look: ["crystal-ball", "purple"],
  }),
  running(replacement)({
    ...shared, code: 1338, entrance: 19, after: 32, days: 7, title: "花灯置换", banner: "点亮花灯，换一枚好符文", look: ["crystal-ball", "red"],
  }),
];
