// What the player is asked to do, by what advances it.
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";

export interface Task {
  subType: When;
  target: number;
  desc: string;
  /** For transformations, in place of food; such a task comes with the stage that opens them. */
  cogs?: number;
}

export const daily: Task[] = [
  { subType: When.LoginDay, target: 1, desc: "登录游戏" },
  { subType: When.HangUpChallengeTimes, target: 10, desc: "在冒险中获胜10次" },
  { subType: When.ReceiveHangUpRewardTimes, target: 2, desc: "领取挂机奖励2次" },
  { subType: When.HeroUpGradeTimes, target: 5, desc: "英雄升级5次" },
  { subType: When.HighGashaponTimes, target: 1, desc: "在宠物店招募1次" },
  { subType: When.CrystalTowerOpenTowerBox, target: 5, desc: "打开5个水晶" },
  { subType: When.ShopBuyTimes, target: 1, desc: "在商店购买1次" },
  { subType: When.TouchGoldHand, target: 1, desc: "使用点金手1次" },
  { subType: When.ChampionTimes, target: 1, desc: "挑战杀戮都市1次" },
  { subType: When.ToyMakerEntryTimes, target: 1, desc: "抓1个玩具" },
  { subType: When.ChampionTimes, target: 3, desc: "挑战杀戮都市3次", cogs: 8 },
  { subType: When.CrystalTowerOpenTowerBox, target: 20, desc: "打开20个水晶", cogs: 8 },
  { subType: When.HangUpChallengeTimes, target: 30, desc: "在冒险中获胜30次", cogs: 8 },
];

export const weekly: Task[] = [
  { subType: When.LoginDay, target: 5, desc: "登录5天" },
  { subType: When.HangUpChallengeTimes, target: 150, desc: "在冒险中获胜150次" },
  { subType: When.HeroUpGradeTimes, target: 50, desc: "英雄升级50次" },
  { subType: When.HighGashaponTimes, target: 20, desc: "在宠物店招募20次" },
  { subType: When.CrystalTowerOpenTowerBox, target: 50, desc: "打开50个水晶" },
  { subType: When.ShopBuyTimes, target: 10, desc: "在商店购买10次" },
  { subType: When.ChampionTimes, target: 5, desc: "挑战杀戮都市5次" },
  { subType: When.ReceiveHangUpRewardTimes, target: 12, desc: "领取挂机奖励12次" },
  { subType: When.HighGashaponTimes, target: 30, desc: "在宠物店招募30次", cogs: 40 },
  { subType: When.ToyMakerEntryTimes, target: 10, desc: "抓10个玩具", cogs: 40 },
];

const steps = (subType: When, say: (target: number) => string, ...targets: number[]): Task[] =>
  targets.map((target) => ({ subType, target, desc: say(target) }));

export const achievements: Task[] = [
  ...steps(When.HangUpSystemSection, (stage) => `通关第${stage}关`, 5, 10, 15, 20, 30, 40, 50, 60),
  ...steps(When.HeroMaxUpGrade, (level) => `一位英雄达到${level}级`, 10, 20, 40, 60),
  ...steps(When.HighGashaponTimes, (times) => `在宠物店招募${times}次`, 10, 50, 100, 300),
  ...steps(When.CrystalTowerOpenTowerBox, (count) => `打开${count}个水晶`, 10, 50, 200, 500),
];
