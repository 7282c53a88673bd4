import type { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import type { Attribute } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { Node } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { i18n } from "@/extension/language/i18n";
import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { MAX_LEAD } from "@/rules/heroGrowth";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { PopAttrMgr } from "../popAttr/PopAttrMgr";
import { HeroModule } from "./HeroModule";
import { HeroUtils } from "./HeroUtils";

/** Shows a hero's next level or section on a button. Returns false if there is none. */
export function showLevelUpgrade(button: ColorCostBtnComponent, hero: Hero): boolean {
  if (HeroUtils.isUpSectionLevel(hero)) {
    const { allow } = UnlockMgr.Ins.checkPass(Feature.HeroUpSection);
    const color = allow ? BTN_COLOR.PURPLE : BTN_COLOR.GRAY;
    Object.assign(button, { string: i18n("进 阶"), color, cost: HeroUtils.getHeroUpSectionCost(hero.sectionLevel) });
    if (!allow) button.showLock(Feature.HeroUpSection);
    return true;
  }
  const { level = 1 } = hero;
  const { upLevel, cost } = HeroUtils.getCanUpLevelAndCostInfo(level, HeroUtils.getHeroMaxLevelWithMaster(hero));
  const color = upLevel && EntityDataLoader.Ins.checkEnough(cost) ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
  Object.assign(button, { string: upLevel > 1 ? i18n`升${upLevel}级` : i18n("升 级"), color, cost });
  if (!upLevel) button.showCondition(i18n`玩家${level - MAX_LEAD + 1}级`);
  return level < HeroUtils.getHeroMaxLevel(hero);
}

/** Buys levels for the shown hero, or opens its next section. The gains rise over a node, unless another hero is shown by then. */
export function upgradeLevel(getShownHero: () => Hero | undefined, over: Node): void {
  const hero = getShownHero()!;
  if (HeroUtils.isUpSectionLevel(hero)) {
    if (UnlockMgr.Ins.checkPass(Feature.HeroUpSection, true).allow) openScreen("HeroUpSectionView", { hero });
    return;
  }
  const { uuid = "", level = 1 } = hero;
  const { upLevel, cost } = HeroUtils.getCanUpLevelAndCostInfo(level, HeroUtils.getHeroMaxLevelWithMaster(hero));
  if (!upLevel) return PopMgr.Ins.show(i18n`玩家达到${level - MAX_LEAD + 1}级后可继续升级`);
  if (!EntityDataLoader.Ins.checkEnough(cost, true)) return;
  HeroProxy.Ins.HeroUpGradeRequest({ uuid, num: upLevel }, [
    () => {
      if (getShownHero()?.uuid === uuid) showGains(hero, HeroModule.Ins.getHero(uuid), over);
    },
  ]);
}

function showGains(before: Hero, now: Hero | undefined, over: Node): void {
  AudioMgr.Ins.playSound(AudioConfig.UI_Leve_Up);
  const attrsOf = (hero?: Hero): Attribute[] =>
    [Attr.Atk, Attr.Life, Attr.Defence].map((type) => [type, hero?.attr?.getValue(type) ?? 0]);
  PopAttrMgr.Ins.showGains(attrsOf(before), attrsOf(now), over);
}
