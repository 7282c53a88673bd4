import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { FishLO } from "@/config/fishing";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { TestProxy } from "@/proxy/proxy/TestProxy";

@RefClass
export class FishDebugItemComponent extends bind(BaseComponent<FishLO>, { item: BaseItem, lb_name: GameLabel }) {
  override setData(fish: FishLO): void {
    super.setData(fish);
    this.ui.item.data = { type: Entity.EEntityTypeFish, code: fish.code };
    this.ui.lb_name.string = `${fish.code} ${fish.name}`;
  }
}

/** Developer tool: the tapped fish bites next. */
@RefClass
export class FishDebugView extends bind(BasePanel, { list: ScrollerListComponent }) {
  override skinName = "fishing/prefabs/fishDebugView";

  override addEvents(): void {
    this.onPick(this.ui.list, ({ code, name }: FishLO) => {
      TestProxy.Ins.FishingDebugFishingRequest({ code });
      PopMgr.Ins.show(name);
      this.close();
    });
  }

  override updateView(): void {
    this.ui.list.replaceAll(FishLO.rows);
  }
}
