import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";

const [IDLE, SHOP, RECRUIT, CRYSTALS, HEROES, TOWER, TOY_SHOP] = [10830, 3001, 1702, 10800, 1701, 17000, 10860];

/** What players can be asked to do, so many times or up to so much, and the feature in which they do it. */
const deeds: Partial<Record<When, readonly [title: string, feature?: number]>> = {
  [When.LoginDay]: ["登录{0}天"],
  [When.LevelUpRole]: ["玩家达到{0}级", IDLE],
  [When.HangUpSystemSection]: ["通关第{0}关", IDLE],
  [When.HangUpChallengeTimes]: ["在冒险中获胜{0}次", IDLE],
  [When.ReceiveHangUpRewardTimes]: ["领取挂机奖励{0}次", 10831],
  [When.HeroMaxUpGrade]: ["一位英雄达到{0}级", HEROES],
  [When.HeroUpGradeTimes]: ["英雄升级{0}次", HEROES],
  [When.HeroSubTypeNum]: ["拥有{0}位不同的狗将", RECRUIT],
  [When.HighGashaponTimes]: ["在宠物店招募{0}次", RECRUIT],
  [When.ShopBuyTimes]: ["在商店购买{0}次", SHOP],
  [When.ConsumeDiamond]: ["消费{0}钻石", SHOP],
  [When.CrystalTowerOpenTowerBox]: ["打开{0}个水晶", CRYSTALS],
  [When.ChampionTimes]: ["挑战杀戮都市{0}次", TOWER],
  [When.ToyMakerEntryTimes]: ["抓{0}个玩具", TOY_SHOP],
  [When.TouchGoldHand]: ["使用点金手{0}次", 2801],
};

export function deed(when: When, num: number): readonly [title: string, feature?: number] {
  const found = deeds[when];
  if (!found) throw new Error(`data/task/deeds.ts doesn't say what players do for ${When[when]}`);
  const [title, feature] = found;
  return [title.replace("{0}", String(num)), feature];
}
