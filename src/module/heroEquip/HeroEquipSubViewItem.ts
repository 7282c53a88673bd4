import { BaseItem } from "@/component/ui/item/BaseItem";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Equip_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { HeroEquipDataLoader } from "./EquipEntity";

interface EquipCell {
  euqipInfo: Equip_GameDef_S2C;
  selected: boolean;
  onClickItem(uuid: string): void;
}

@RefClass
export class HeroEquipSubViewItem extends bind(BaseComponent<EquipCell>, { item: BaseItem, specialLevel: GameLabel, selectEffect: Node }) {
  override onEnable(): void {
    this.onPress(this, () => this.data.onClickItem(this.data.euqipInfo.uuid ?? ""));
  }

  override setData(cell: EquipCell): void {
    super.setData(cell);
    const { item, specialLevel, selectEffect } = this.ui;
    const { level } = cell.euqipInfo;
    item.isShowLevelLabel = false;
    item.data = HeroEquipDataLoader.of(cell.euqipInfo);
    specialLevel.string = level ? i18n`Lv.${level}` : "";
    selectEffect.active = cell.selected;
  }
}
