// What a fisher has to have done before he goes on.
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";

type Step = readonly [subType: When, target: number, desc: string];

const { SucceedFish, SellGiveFishGold, FishingConsumeStrength, FisherLevelUp } = When;

/** By the level whose breakthrough they are; those of 0 open the better half of each piece of gear. */
export const steps: Readonly<Record<number, readonly Step[]>> = {
  0: [
    [FisherLevelUp, 8, "渔夫达到8级"], [SucceedFish, 120, "钓到120条鱼"], [FishingConsumeStrength, 150, "抛竿150次"], [SellGiveFishGold, 800, "卖鱼获得800渔币"],
  ],
  5: [[SucceedFish, 40, "钓到40条鱼"], [SellGiveFishGold, 150, "卖鱼获得150渔币"]],
  10: [[SucceedFish, 200, "钓到200条鱼"], [SellGiveFishGold, 1200, "卖鱼获得1200渔币"]],
  15: [[SucceedFish, 600, "钓到600条鱼"], [SellGiveFishGold, 5000, "卖鱼获得5000渔币"]],
};

export const stepCodes = (level: number): number[] => (steps[level] ?? []).map((_, i) => 4001 + 10 * level + i);
