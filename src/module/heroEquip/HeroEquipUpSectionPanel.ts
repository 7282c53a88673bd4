import { BaseItem } from "@/component/ui/item/BaseItem";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Equip_GameDef_S2C as Equip } from "@/proxy/proto/GameDefProto";
import { EquipProxy } from "@/proxy/proxy/EquipProxy";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { HeroModule } from "../hero/HeroModule";
import { HeroEquipDataLoader } from "./EquipEntity";
import { HeroEquipModule } from "./HeroEquipModule";
import { HeroEquipUtils } from "./HeroEquipUtils";

/** Shows a piece before and after its next section, and the price. */
@RefClass
export class HeroEquipUpSectionPanel extends bind(BasePanel, {
  curEquip: BaseItem,
  nextEquip: BaseItem,
  lb_cap: GameLabel,
  cancelBtn: GameButton,
  confirmBtn: ColorCostBtnComponent,
}) {
  static override readonly demo = () => ({ equip: HeroEquipModule.Ins.getHeroEquips(HeroModule.Ins.getHeroBySubType(1001)?.uuid)?.[0] });

  override skinName = "hero/prefabs/heroEquipUpSectionPanel";
  private equip: Equip = {};

  override addEvents(): void {
    this.onPress(this.ui.cancelBtn, this.close);
    this.onPress(this.ui.confirmBtn, this.confirm);
  }

  override updateView({ equip }: { equip: Equip }): void {
    this.equip = equip;
    const { curEquip, nextEquip, lb_cap, confirmBtn } = this.ui;
    const { code, sectionLevel = 0 } = equip;
    for (const item of [curEquip, nextEquip]) Object.assign(item, { isShowNameLabel: true, isShowNumLabel: false });
    // Without a uuid the details don't offer to reset the piece.
    curEquip.data = HeroEquipDataLoader.of({ ...equip, uuid: undefined });
    nextEquip.data = HeroEquipDataLoader.of({ ...equip, uuid: undefined, sectionLevel: sectionLevel + 1 });
    lb_cap.string = i18n`等级上限：${HeroEquipUtils.getMaxLevel(code, sectionLevel)} → ${HeroEquipUtils.getMaxLevel(code, sectionLevel + 1)}`;
    confirmBtn.cost = HeroEquipUtils.getUpSectionCost(code, sectionLevel);
  }

  private confirm(): void {
    const { uuid, code, sectionLevel = 0 } = this.equip;
    if (!EntityDataLoader.Ins.checkEnough(HeroEquipUtils.getUpSectionCost(code, sectionLevel), true)) return;
    const isDone = (): boolean => (HeroEquipModule.Ins.getEquipByUuid(uuid)?.sectionLevel ?? 0) > sectionLevel;
    this.whenDone(EquipProxy.Ins.EquipUpSectionRequest({ uuid }), isDone, () => this.close());
  }
}
