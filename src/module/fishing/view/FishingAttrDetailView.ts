import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { fisherAttrs } from "@/rules/fishing";
import { ownRows } from "@/rules/rows";
import type { FishAttr } from "../component/FishAttrItemComponent";
import { FishingEventType, FishingModule } from "../FishingModule";

/** The fisher's total attributes from level, gear and handbook. */
@RefClass
export class FishingAttrDetailView extends bind(BasePanel, { list: ListView }) {
  override skinName = "fishing/prefabs/fishingAttrDetailView";

  override addEvents(): void {
    this.listen(FishingModule.Ins, FishingEventType.FishEquipInfoUpdate, this.updateView);
  }

  override updateView(): void {
    const { fishingInfo, fishEquipInfoList: equips } = FishingModule.Ins;
    const attrs = fisherAttrs({ ...fishingInfo, equips }, ownRows);
    this.ui.list.dataProvider = Array.from(attrs, ([type, value]): FishAttr => ({
      type, value, toFixed: 2, valuePrefix: "+", showBackgroung: true,
    }));
  }
}
