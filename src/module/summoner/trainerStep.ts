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
const isOpen = (isSection: boolean, showTip = false): boolean => UnlockMgr.Ins.checkPass(featureOf(isSection), showTip).allow;

/** Shows the trainer's next upgrade on a button. Returns false after the last one. */
export function showTrainerUpgrade(button: ColorCostBtnComponent): boolean {
  const { isAtSectionEnd, nextCosts, level, heroCap } = SummonerModule.Ins;
  const canUpgrade = isOpen(isAtSectionEnd) && (isAtSectionEnd || level < heroCap);
  const upgradeColor = isAtSectionEnd ? BTN_COLOR.PURPLE : BTN_COLOR.YELLOW;
  button.string = isAtSectionEnd ? i18n("升 阶") : i18n("升 级");
  button.color = canUpgrade ? upgradeColor : BTN_COLOR.GRAY;
  button.cost = nextCosts;
  if (!isOpen(isAtSectionEnd)) button.showLock(featureOf(isAtSectionEnd));
  else if (!canUpgrade) button.showCondition(i18n`${SummonerUpLevelLimitHeroNum}名狗将${level + 1}级`);
  return nextCosts.length > 0;
}

const attrOf = (level: number): readonly Attribute[] => SummonerUpGradeLO.get(level)?.attr ?? [];

/** Upgrades the trainer, or opens the next section. Gains float up over `node`. */
export function upgradeTrainer(node: Node): void {
  const { isAtSectionEnd, nextCosts, level, heroCap } = SummonerModule.Ins;
  if (!isOpen(isAtSectionEnd, true)) return;
  if (isAtSectionEnd) return openScreen("SummonerUpSectionPanel");
  if (level >= heroCap) return PopMgr.Ins.show(i18n`${SummonerUpLevelLimitHeroNum}名狗将达到${level + 1}级后可继续升级`);
  if (!EntityDataLoader.Ins.checkEnough(nextCosts, true)) return;
  SummonerProxy.Ins.UpGradeSummonerRequest({ num: 1 }, [() => {
    AudioMgr.Ins.playSound(AudioConfig.UI_Leve_Up);
    PopAttrMgr.Ins.showGains(attrOf(level), attrOf(SummonerModule.Ins.level), node);
  }]);
}

/** Learns the next node of the manual, if the player can pay for it. */
export function learnDestiny(): SentRequest | undefined {
  if (!EntityDataLoader.Ins.checkEnough(SummonerModule.Ins.destinyCosts, true)) return undefined;
  return SummonerProxy.Ins.ActivateDestinyRequest();
}
