import { BaseItem } from "@/component/ui/item/BaseItem";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { HeroArtifactDataLoader } from "./HeroArtifactEntity";
import type { ToyDetail } from "./ToyDetailView";

export interface ToyCell extends ToyDetail {
  toyInfo: Toy;
}

/** A toy in a list. A tap opens the details. */
@RefClass
export class ToyItemComp extends bind(BaseComponent<ToyCell>, { item: BaseItem }) {
  override onEnable(): void {
    this.onPress(this, () => openScreen("ToyDetailView", this.data));
  }

  override setData(cell: ToyCell): void {
    super.setData(cell);
    this.ui.item.isShowNameLabel = true;
    this.ui.item.loader = HeroArtifactDataLoader.of(cell.toyInfo);
  }
}
