import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";

type Tab = readonly [code: number, caption: string, color: string];

/** Activities that stand in their window as one, with a tab each; by the first one's code. */
export const ActivityEntranceTabBarConfig: Readonly<Record<number, readonly Tab[]>> = {
  [Act.TimeLimitGift]: [[6, "日礼包", "#fff5b0"], [8006, "周礼包", "#ffd8a5"], [9006, "月礼包", "#ffb4eb"]],
  [Act.ExchangeShop]: [[122, "琳琅集市", "#fff5b0"], [1122, "节日使者", "#ffd8a5"]],
  [Act.Act4122]: [[4122, "琳琅集市", "#fff5b0"], [5122, "节日使者", "#ffd8a5"]],
  [Act.HonorOrder]: [[303, "奖励", "#fff5b0"], [306, "挑 战", "#ffd8a5"]],
};
