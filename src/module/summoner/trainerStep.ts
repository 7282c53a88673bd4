import type { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { SummonerUpGradeLO } from "@/config/summoner";
import type { Attribute } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { Node } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { SummonerProxy } from "@/proxy/proxy/SummonerProxy";
import { SummonerUpLevelLimitHeroNum } from "@/rules/summoner";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { PopAttrMgr } from "../popAttr/PopAttrMgr";
import { SummonerModule } from "./SummonerModule";

/** Feature that unlocks the next upgrade. */
const featureOf = (isSection: boolean): Feature => (isSection ? Feature.SummonerUpSection : Feature.SummonerUpGrade);
const isOpen = (isSection: boolean, tell = false): boolean => UnlockMgr.Ins.checkPass(featureOf(isSection), tell).allow;

/** Shows the trainer's next upgrade on a button. Returns false after the last one. */
export function showTrainerUpgrade(button: ColorCostBtnComponent): boolean {
  const { isAtSectionEnd, nextCosts, level, heroCap } = SummonerModule.Ins;
  const canUpgrade = isOpen(isAtSectionEnd) && (isAtSectionEnd || level < heroCap);
  const color = !canUpgrade ? BTN_COLOR.GRAY : isAtSectionEnd ? BTN_COLOR.PURPLE : BTN_COLOR.YELLOW;
  Object.assign(button, { string: isAtSectionEnd ? i18n("升 阶") : i18n("升 级"), color, cost: nextCosts });
  if (!isOpen(isAtSectionEnd)) button.showLock(featureOf(isAtSectionEnd));
  else if (!canUpgrade) button.showCondition(i18n`${SummonerUpLevelLimitHeroNum}名狗将${level + 1}级`);
  return nextCosts.length > 0;
}

const attrOf = (level: number): readonly Attribute[] => SummonerUpGradeLO.get(level)?.attr ?? [];

/** Upgrades the trainer, or opens the next section. Gains float up over a node. */
export function upgradeTrainer(over: Node): void {
  const { isAtSectionEnd, nextCosts, level, heroCap } = SummonerModule.Ins;
  if (!isOpen(isAtSectionEnd, true)) return;
  if (isAtSectionEnd) openScreen("SummonerUpSectionPanel");
  else if (level >= heroCap) PopMgr.Ins.show(i18n`${SummonerUpLevelLimitHeroNum}名狗将达到${level + 1}级后可继续升级`);
  else if (EntityDataLoader.Ins.checkEnough(nextCosts, true)) {
    SummonerProxy.Ins.UpGradeSummonerRequest({ num: 1 }, [() => {
      AudioMgr.Ins.playSound(AudioConfig.UI_Leve_Up);
      PopAttrMgr.Ins.showGains(attrOf(level), attrOf(SummonerModule.Ins.level), over);
    }]);
  }
}

/** Learns the next node of the manual. */
export function learnDestiny(): SentRequest | undefined {
  return EntityDataLoader.Ins.checkEnough(SummonerModule.Ins.destinyCosts, true) ? SummonerProxy.Ins.ActivateDestinyRequest() : undefined;
}
