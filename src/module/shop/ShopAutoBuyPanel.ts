import { BaseItem } from "@/component/ui/item/BaseItem";
import { CommonIconWithNumComponent } from "@/component/ui/item/CommonIconWithNumComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { ShopType_Shop_Enum as Type } from "@/proxy/proto/ShopProto";
import { goodsOf } from "./goodsOf";
import { ShopModule } from "./ShopModule";
import type { ShopGoodsCellData } from "./ShopUIItem";

interface ShopAutoBuyRowData {
  goods: ShopGoodsCellData;
  check: boolean;
}

/** Goods for automatic purchase. */
@RefClass
export class ShopAutoBuyItem extends bind(BaseComponent<ShopAutoBuyRowData>, {
  scaleItem: BaseItem,
  item_name: GameLabel,
  price: CommonIconWithNumComponent,
  check_autoBuy: Toggle,
  gp_discount: Node,
  blb_discount: GameLabel,
}) {
  override onEnable(): void {
    const { check_autoBuy } = this.ui;
    this.listen(check_autoBuy.node, TOGGLE, () => {
      this.data.check = check_autoBuy.isChecked;
    });
  }

  override setData(row: ShopAutoBuyRowData): void {
    super.setData(row);
    const { scaleItem, item_name, price, check_autoBuy, gp_discount, blb_discount } = this.ui;
    const { reward, costs, discount } = row.goods.data;
    const item = reward.entites.get(0);
    scaleItem.loader = item ?? null;
    item_name.string = item?.name ?? "";
    price.data = costs.entites.get(0)?.entity ?? null;
    check_autoBuy.isChecked = row.check;
    gp_discount.active = discount > 0 && discount < 10;
    blb_discount.string = ZoneUtils.Ins.getDiscount(discount * 10);
  }
}

interface ShopAutoBuyData {
  info: readonly ShopGoodsCellData[];
  shopType: Type;
}

/** Chooses the goods that are bought automatically whenever the shop has them. */
@RefClass
export class ShopAutoBuyPanel extends bind(BasePanel, { autoBuyList: ScrollerListComponent, sure_btn: GameButton }) {
  static override readonly demo = (): ShopAutoBuyData => {
    const shopType = Type.ShopTypeRefresh;
    return { info: goodsOf(ShopModule.Ins.getLocalShopInfo(shopType)!), shopType };
  };
  override skinName = "shop/prefabs/shopAutoBuyPanel";
  private rows: ShopAutoBuyRowData[] = [];
  private shopType = Type.ShopTypeRefresh;

  override addEvents(): void {
    this.onPress(this.ui.sure_btn, this.saveToggleState);
  }

  override updateView({ info, shopType }: ShopAutoBuyData): void {
    this.shopType = shopType;
    const autoBuyIds = ShopModule.Ins.getAutoBuyIds(shopType);
    this.rows = info.map((goods) => ({ goods, check: autoBuyIds.includes(goods.alterOptiId) }));
    this.ui.autoBuyList.dataProvider = this.rows;
  }

  /** Sends the goods first: the switch may buy at once. */
  saveToggleState(): void {
    const ids = this.rows.filter(({ check }) => check).map(({ goods }) => goods.alterOptiId);
    ShopModule.Ins.setAutoBuyGoods(this.shopType, ids);
    const { autoSwitch } = ShopModule.Ins.getLocalShopInfo(this.shopType)?.autoBuyInfo ?? {};
    if (!autoSwitch) ShopModule.Ins.setAutoBuySwitch(this.shopType, true);
    this.close();
  }
}
