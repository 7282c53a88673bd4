// What the player is asked to do, by what advances it.
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";

export interface Task {
  subType: When;
  target: number;
  /** For transformations, in place of food; such a task comes with the stage that opens them. */
  cogs?: number;
}

export const daily: Task[] = [
  { subType: When.LoginDay, target: 1 },
  { subType: When.HangUpChallengeTimes, target: 10 },
  { subType: When.ReceiveHangUpRewardTimes, target: 2 },
  { subType: When.HeroUpGradeTimes, target: 5 },
  { subType: When.HighGashaponTimes, target: 1 },
  { subType: When.CrystalTowerOpenTowerBox, target: 5 },
  { subType: When.ShopBuyTimes, target: 1 },
  { subType: When.TouchGoldHand, target: 1 },
  { subType: When.ChampionTimes, target: 1 },
  { subType: When.ToyMakerEntryTimes, target: 1 },
  { subType: When.ChampionTimes, target: 3, cogs: 8 },
  { subType: When.CrystalTowerOpenTowerBox, target: 20, cogs: 8 },
  { subType: When.HangUpChallengeTimes, target: 30, cogs: 8 },
];

export const weekly: Task[] = [
  { subType: When.TouchGoldHand, target: 5 },
  { subType: When.HangUpChallengeTimes, target: 150 },
  { subType: When.HeroUpGradeTimes, target: 50 },
  { subType: When.HighGashaponTimes, target: 20 },
  { subType: When.CrystalTowerOpenTowerBox, target: 50 },
  { subType: When.ShopBuyTimes, target: 10 },
  { subType: When.ChampionTimes, target: 5 },
  { subType: When.ReceiveHangUpRewardTimes, target: 12 },
  { subType: When.HighGashaponTimes, target: 30, cogs: 40 },
  { subType: When.ToyMakerEntryTimes, target: 10, cogs: 40 },
];

const steps = (subType: When, ...targets: number[]): Task[] => targets.map((target) => ({ subType, target }));

export const achievements: Task[] = [
  ...steps(When.HangUpSystemSection, 5, 10, 15, 20, 30, 40, 50, 60),
  ...steps(When.HeroMaxUpGrade, 10, 20, 40, 60),
  ...steps(When.HighGashaponTimes, 10, 50, 100, 300),
  ...steps(When.CrystalTowerOpenTowerBox, 10, 50, 200, 500),
  // For later weeks. They follow the others, whose places are their codes.
  ...steps(When.HangUpSystemSection, 80, 100, 130, 160, 200, 250, 300, 350, 400),
  ...steps(When.HeroMaxUpGrade, 80, 100, 120, 150, 200, 250, 300),
  ...steps(When.HighGashaponTimes, 500, 800, 1200),
  ...steps(When.CrystalTowerOpenTowerBox, 1000, 2000, 5000),
];
