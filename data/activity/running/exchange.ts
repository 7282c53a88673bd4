import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { exchange } from "@/rules/activity/exchange";
import { FAIR_TICKET } from "../packs";
import { running } from "../running";
import { FERTILIZER } from "./growth";

export const BONE_COIN = 50002801;
/** In diamonds. */
export const COIN_WORTH = 1.6;

const goods: [reward: Triple, worth: number, limit: number][] = [
  [[3, 30000102, 1], 100, 5],
  [[3, 34100021, 1], 150, 2],
  [[3, 30000203, 1], 60, 5],
  [[3, 30000201, 1], 10, 20],
  [[1, 1, 10], 10, 20],
  [[3, FERTILIZER, 5], 20, 10],
];

export default running(exchange)({
  code: Act.FestivalExchangeShop, entrance: 12, after: 24, day: 5, days: 14, title: "骨头集市", banner: "用庆典的骨头币换取心仪的奖励",
  look: ["shopping-bags", "pink"],
  config: ({ free }) => [
    [1, free(0.1), [], 1, ""],
    // On some days no game takes the celebration's tickets.
    [goods.length + 2, [[3, BONE_COIN, 14]], [[FAIR_TICKET[0], FAIR_TICKET[1], 5]], 20, ""],
    ...goods.map(([reward, worth, limit], i) => [i + 2, [reward], [[3, BONE_COIN, Math.ceil(worth / COIN_WORTH)]], limit, ""] as const),
  ],
});
