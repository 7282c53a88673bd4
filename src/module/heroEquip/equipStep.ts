import type { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import type { Attribute } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { Node } from "@/engine/Node";
import { i18n } from "@/extension/language/i18n";
import type { Equip_GameDef_S2C as Equip } from "@/proxy/proto/GameDefProto";
import { EquipProxy } from "@/proxy/proxy/EquipProxy";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { PopAttrMgr } from "../popAttr/PopAttrMgr";
import { HeroEquipModule } from "./HeroEquipModule";
import { EquipStep, HeroEquipUtils } from "./HeroEquipUtils";

/** Shows on a button what raises a piece next; false when nothing does any more. */
export function showEquipStep(button: ColorCostBtnComponent, piece: Equip): boolean {
  const { step, upLevel, cost } = HeroEquipUtils.nextStep(piece);
  const isPaid = step === EquipStep.Level && EntityDataLoader.Ins.checkEnough(cost);
  if (step === EquipStep.Section) Object.assign(button, { string: i18n("进 阶"), color: BTN_COLOR.PURPLE, cost });
  else
    Object.assign(button, {
      string: upLevel > 1 ? i18n`强化${upLevel}次` : i18n("强 化"),
      color: isPaid ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY,
      cost,
    });
  if (step === EquipStep.Wait) button.showNeed(i18n`狗将${(piece.level ?? 0) + 1}级`);
  return step !== EquipStep.Full;
}

/** Raises a piece, or leads to its next section. The gains rise over a node. */
export function takeEquipStep(piece: Equip, over: Node): void {
  const { uuid, level = 0 } = piece;
  const { step, upLevel, cost } = HeroEquipUtils.nextStep(piece);
  if (step === EquipStep.Section) return openScreen("HeroEquipUpSectionPanel", { equip: piece });
  if (step === EquipStep.Wait) return PopMgr.Ins.show(i18n`狗将达到${level + 1}级后可继续强化`);
  if (step === EquipStep.Full || !EntityDataLoader.Ins.checkEnough(cost, true)) return;
  EquipProxy.Ins.EquipUpGradeRequest({ uuid, num: upLevel }, [() => showGains(piece, over)]);
}

function showGains(before: Equip, over: Node): void {
  const now = HeroEquipModule.Ins.getEquipByUuid(before.uuid);
  if (!now) return;
  const attrOf = ({ code, level }: Equip): readonly Attribute[] => HeroEquipUtils.getEquipLevelCostCfg(code, level)?.attr ?? [];
  PopAttrMgr.Ins.showGains(attrOf(before), attrOf(now), over);
}
