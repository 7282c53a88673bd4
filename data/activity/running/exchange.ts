import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { exchange } from "@/rules/activity/exchange";
import { running } from "../running";

export const BONE_COIN = 50002801;

export default running(exchange)({
  code: Act.FestivalExchangeShop, entrance: 12, after: 24, days: 14, title: "骨头集市", banner: "用庆典的骨头币换取心仪的奖励",
  look: ["shopping-bags", "pink"],
  config: [
    [1, [[3, 30000201, 1]], [], 1, ""],
    [2, [[3, 30000102, 1]], [[3, BONE_COIN, 20]], 5, ""],
    [3, [[3, 34100021, 1]], [[3, BONE_COIN, 30]], 2, ""],
    [4, [[3, 30000203, 1]], [[3, BONE_COIN, 10]], 10, ""],
    [5, [[1, 1, 10]], [[3, BONE_COIN, 8]], 10, ""],
  ],
});
