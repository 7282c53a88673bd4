import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { consumerByChoice } from "@/rules/activity/consumer";
import { running } from "../running";
import { rising, task } from "../taskRun";

const [STEPS, ROUNDS] = [4, 3];
const TARGETS: [when: When, step: number, jump: Feature][] = [
  [When.HighGashaponTimes, 15, Feature.HeroGaCha],
  [When.CrystalTowerOpenTowerBox, 20, Feature.CrystalTower],
  [When.ConsumeDiamond, 300, Feature.HeroGaCha],
];

export default running(consumerByChoice)({
  code: Act.ConsumerReward, entrance: 17, after: 24, days: 7, title: "百战之路", banner: "选一个目标，一路都有奖励", look: ["snow-capped-mountain", "blue"],
  help: "先选择一个目标，选定后不能更换。\n一轮奖励全部领取后，开始下一轮。",
  config({ free }) {
    const rewards = rising(free, 3, STEPS, ROUNDS);
    const looks = TARGETS.map(([, , jump]) => [null, null, null, null, 0, jump, "baizhan", null, "", ""] as const);
    return [
      TARGETS.map(([when, step], i) => [i + 1, rewards.map((one, at) => task(1001 + 10 * i + at, when, step * (at + 1), one))]),
      [looks[0]!, ...looks.slice(1)],
      TARGETS.map(() => ROUNDS),
    ];
  },
});
