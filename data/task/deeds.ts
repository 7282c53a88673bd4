import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";

const [IDLE, SHOP, RECRUIT, CRYSTALS, HEROES, TOWER, TOY_SHOP] = [10830, 3001, 1702, 10800, 1701, 17000, 10860];

/** What players can be asked to do: what it's called where a number follows, and the feature in which they do it. */
const deeds: Partial<Record<When, readonly [title: string, feature?: number]>> = {
  [When.LoginDay]: ["登录游戏"],
  [When.LevelUpRole]: ["达到等级", IDLE],
  [When.HangUpSystemSection]: ["通关冒险关卡", IDLE],
  [When.HangUpChallengeTimes]: ["挑战关卡", IDLE],
  [When.ReceiveHangUpRewardTimes]: ["领取挂机奖励", 10831],
  [When.HeroMaxUpGrade]: ["一位英雄达到等级", HEROES],
  [When.HeroUpGradeTimes]: ["提升英雄等级", HEROES],
  [When.HeroSubTypeNum]: ["拥有不同的狗将", RECRUIT],
  [When.HighGashaponTimes]: ["高级招募", RECRUIT],
  [When.ShopBuyTimes]: ["在商店购买商品", SHOP],
  [When.ConsumeDiamond]: ["消费钻石", SHOP],
  [When.CrystalTowerOpenTowerBox]: ["打开水晶", CRYSTALS],
  [When.ChampionTimes]: ["挑战杀戮都市", TOWER],
  [When.ToyMakerEntryTimes]: ["抓取玩具", TOY_SHOP],
  [When.TouchGoldHand]: ["使用点金手", 2801],
};

export function deed(when: When): readonly [title: string, feature?: number] {
  const found = deeds[when];
  if (!found) throw new Error(`data/task/deeds.ts doesn't say what players do for ${When[when]}`);
  return found;
}
