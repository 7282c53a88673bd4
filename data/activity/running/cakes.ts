import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { cakes } from "@/rules/activity/cakes";
import { HERO_BOX } from "../packs";
import { running } from "../running";
import { rising } from "../taskRun";
import { BONE_COIN } from "./exchange";

const STEPS = [5, 15, 30, 50, 80];

export default running(cakes)({
  code: Act.SendCake, entrance: 21, after: 24, days: 7, title: "送上蛋糕", banner: "一枚骨头币，一块蛋糕，一份祝福", look: ["shortcake", "pink"],
  help: "每枚骨头币可以送出一块蛋糕。\n送出的蛋糕越多，能领取的谢礼越丰厚。\n骨头币来自庆典的各种游戏。",
  config({ free }) {
    const rewards = rising(free, 0.7, STEPS.length, 1);
    const grandPrize = free(1.3, 1, HERO_BOX);
    return [
      [[3, BONE_COIN, 1]],
      STEPS.map((cakes, i) => [i + 1, cakes, i < STEPS.length - 1 ? rewards[i]! : [...grandPrize, ...rewards[i]!]]),
    ];
  },
});
