import type { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import type { Attribute, Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { Node } from "@/engine/Node";
import { i18n } from "@/extension/language/i18n";
import type { Equip_GameDef_S2C as Equip } from "@/proxy/proto/GameDefProto";
import { EquipProxy } from "@/proxy/proxy/EquipProxy";
import { upgradeAll } from "@/rules/equipGrowth";
import { ownRows } from "@/rules/rows";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { HeroModule } from "../hero/HeroModule";
import { PopAttrMgr } from "../popAttr/PopAttrMgr";
import { HeroEquipModule } from "./HeroEquipModule";
import { EquipStep, HeroEquipUtils } from "./HeroEquipUtils";

/** Shows a piece's next upgrade on a button. Returns false once the piece is full. */
export function showEquipUpgrade(button: ColorCostBtnComponent, piece: Equip): boolean {
  const { step, upLevel, cost } = HeroEquipUtils.nextStep(piece);
  if (step === EquipStep.Section) {
    Object.assign(button, { string: i18n("进 阶"), color: BTN_COLOR.PURPLE, cost });
    return true;
  }
  const canPay = step === EquipStep.Level && EntityDataLoader.Ins.checkEnough(cost);
  Object.assign(button, {
    string: upLevel > 1 ? i18n`强化${upLevel}次` : i18n("强 化"),
    color: canPay ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY,
    cost,
  });
  if (step === EquipStep.Wait) button.showCondition(i18n`狗将${(piece.level ?? 0) + 1}级`);
  return step !== EquipStep.Full;
}

/** Upgrades the shown piece, or opens the panel for its next section. Gains float up over a node if the piece is still shown. */
export function upgradeEquip(getShownPiece: () => Equip | undefined, over: Node): void {
  const piece = getShownPiece()!;
  const { uuid, level = 0 } = piece;
  const { step, upLevel, cost } = HeroEquipUtils.nextStep(piece);
  if (step === EquipStep.Section) return openScreen("HeroEquipUpSectionPanel", { equip: piece });
  if (step === EquipStep.Wait) return showNeededLevel(level + 1);
  if (step === EquipStep.Full || !EntityDataLoader.Ins.checkEnough(cost, true)) return;
  EquipProxy.Ins.EquipUpGradeRequest({ uuid, num: upLevel }, [
    () => {
      if (getShownPiece()?.uuid === uuid) showGains(piece, over);
    },
  ]);
}

const showNeededLevel = (level: number): void => PopMgr.Ins.show(i18n`狗将达到${level}级后可继续强化`);

/** Returns the cost of upgrading all pieces of a hero as far as the player can pay, or else that of the first step. */
function costOfAll(pieces: readonly Equip[]): readonly Triple[] {
  const { level = 0 } = HeroModule.Ins.getHero(pieces[0]?.heroUuid) ?? {};
  return upgradeAll(pieces, level, (costs) => EntityDataLoader.Ins.checkEnough(costs), ownRows).costs;
}

/** Returns the level that the hero needs for the next upgrade; 0 if all pieces are full. */
function neededHeroLevel(pieces: readonly Equip[]): number {
  const unfinished = pieces.filter((piece) => HeroEquipUtils.nextStep(piece).step !== EquipStep.Full);
  if (!unfinished.length) return 0;
  return Math.min(...unfinished.map(({ level = 0 }) => level)) + 1;
}

/** Shows on a button what it costs to upgrade all pieces of a hero. */
export function showUpgradeAll(button: ColorCostBtnComponent, pieces: readonly Equip[]): void {
  const cost = costOfAll(pieces);
  const neededLevel = neededHeroLevel(pieces);
  button.node.active = neededLevel > 0;
  button.setCost(cost, BTN_COLOR.YELLOW);
  if (!neededLevel || cost.length) return;
  button.color = BTN_COLOR.GRAY;
  button.showCondition(i18n`狗将${neededLevel}级`);
}

export function upgradeAllEquips(pieces: readonly Equip[]): void {
  const cost = costOfAll(pieces);
  if (!cost.length) return showNeededLevel(neededHeroLevel(pieces));
  if (EntityDataLoader.Ins.checkEnough(cost, true)) EquipProxy.Ins.EquipOneKeyUpGradeRequest({ heroUuid: pieces[0]!.heroUuid });
}

function showGains(before: Equip, over: Node): void {
  const now = HeroEquipModule.Ins.getEquipByUuid(before.uuid);
  if (!now) return;
  const attrOf = ({ code, level }: Equip): readonly Attribute[] => HeroEquipUtils.getEquipLevelCostCfg(code, level)?.attr ?? [];
  PopAttrMgr.Ins.showGains(attrOf(before), attrOf(now), over);
}
