import { TaskSubType_Task_Enum as When, TaskType_Task_Enum as Type } from "@/proxy/proto/TaskProto";
import { share } from "../hangup/stages";
import { stepCodes, steps } from "./steps";
import { fishes, kinds, shells } from "./waters";

const FISHING = 15000;
/** The rarest that orders ask for. */
const RAREST = 5;

const diamonds = share(FISHING, 1.4, { times: 3 });
const order = { type: Type.FishingDaily, target: "1" };

const { FishingConsumeStrength, SellGiveFishGold } = When;
/** What a day asks for besides fish that are handed in. A catch would be told of while it's still on the line. */
const deeds = [
  { subType: FishingConsumeStrength, target: 10, star: 1, name: "勤快的渔夫", desc: "抛竿10次", icon: "fish/power" },
  { subType: SellGiveFishGold, target: 30, star: 1, name: "今日鱼市", desc: "卖鱼获得30渔币", icon: "item/fish_coin" },
  { subType: FishingConsumeStrength, target: 20, star: 3, name: "钓个痛快", desc: "抛竿20次", icon: "fish/102" },
];

export default [
  ...Object.entries(steps).flatMap(([level, list]) =>
    list.map(([subType, target, desc], i) => ({ code: stepCodes(Number(level))[i], type: Type.FisherBreakthrough, subType, target, name: desc, desc })),
  ),
  // One of a species.
  ...fishes
    .filter(({ color }) => color <= RAREST)
    .map(({ code, color }) => ({
      ...order, code: 5000 + code, subType: When.FishingCodeOrder, map: code, star: color, rewards: [shells(15 * color), ...diamonds],
    })),
  // One of a kind, from a colour on.
  ...Object.values(kinds).flatMap(({ type }) =>
    [1, 3, 4].map((star) => ({
      ...order, code: 5600 + 10 * type + star, subType: When.FishingTypeOrder, map: type, star, rewards: [shells(12 + 12 * star), ...diamonds],
    })),
  ),
  ...deeds.map((deed, i) => ({ ...deed, code: 5701 + i, type: Type.FishingDaily, rewards: [shells(12 + 12 * deed.star), ...diamonds] })),
];
