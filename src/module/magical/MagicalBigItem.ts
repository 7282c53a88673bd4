import { BaseItem } from "@/component/ui/item/BaseItem";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { MagicalDataLoader } from "./MagicalEntity";

/** A glowing treasure; a tap opens its details. */
@RefClass
export class MagicalBigItem extends bind(BaseComponent<{ magicalInfo: Magical }>, { light: GameSpine, item: BaseItem }) {
  override onEnable(): void {
    this.ui.light.repeat("ui_sx_xz");
    this.onPress(this, () => openScreen("MagicalDetailPanel", { ...this.data, notShowOperateBtn: true }));
  }

  override setData(data: { magicalInfo: Magical }): void {
    super.setData(data);
    const { item } = this.ui;
    item.isShowNumLabel = false;
    item.isShowNameLabel = true;
    item.loader = MagicalDataLoader.of(data.magicalInfo);
  }
}
