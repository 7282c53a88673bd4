import { BaseItemType } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { WalletModule } from "../wallet/WalletModule";

/** The amount that the player has of a currency. */
@RefClass
export class RechargeDetailItem extends bind(BaseComponent<{ code: Currency; icon: string }>, {
  icon: GameSprite,
  frame: GameSprite,
  name: GameLabel,
  num: GameLabel,
}) {
  override setData(data: { code: Currency; icon: string }): void {
    super.setData(data);
    const { icon, frame, name, num } = this.ui;
    const look = EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeMoney, data.code)!.getItemRenderData(BaseItemType.Plus);
    icon.source = ResPathUtils.getShuzhiPath(data.icon);
    frame.source = look.frame;
    name.string = look.name;
    name.node.color = look.nameColor;
    num.string = String(WalletModule.Ins.getCurrency(data.code));
  }
}

/** Bought and free diamonds. */
@RefClass
export class RechargeDetailView extends bind(BasePanel, { base_item1: RechargeDetailItem, base_item2: RechargeDetailItem }) {
  override skinName = "recharge/prefabs/rechargeDetailView";

  override updateView(): void {
    const { base_item1, base_item2 } = this.ui;
    base_item1.setData({ code: Currency.EPropertyTypeDiamond, icon: "common_icon_dianquan1" });
    base_item2.setData({ code: Currency.EPropertyTypeDiamond2, icon: "common_icon_dianquan" });
  }
}
