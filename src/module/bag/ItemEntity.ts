import { ItemLO } from "@/config/item";
import { ShopLO } from "@/config/shop";
import type { Triple } from "@/config/table";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { Json } from "@/extension/basecore/Json";
import { LogMgr } from "@/extension/log/LogMgr";
import type { Item_Bag_S2C } from "@/proxy/proto/BagProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { SReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { EItemUseType_Prop_Enum as UseType, EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { openScreen, stillHere } from "../common/openScreen";
import { ShopModule } from "../shop/ShopModule";
import { BagModule } from "./BagModule";

@RegisterEntityLoader(Entity.EEntityTypeItem)
export class ItemDataLoader extends BaseEntityDataLoader<Item_Bag_S2C> {
  get config(): ItemLO | null | undefined {
    return ItemLO.get(this.code);
  }

  get hasNum(): number {
    return BagModule.Ins.getItemNumByID(this.code);
  }

  override watchHeldNum(act: () => void): () => void {
    const { Ins } = BagModule;
    Ins.addItemListen(this.code, act, this);
    return () => Ins.removeItemListen(this.code, act, this);
  }

  /** The parsed `effect`, whose form depends on the item's type. For avatars it's the picture's name. */
  get effectData(): unknown {
    const { type, effect } = this.config ?? {};
    return (type as ItemType) === ItemType.EPropTypeAvatar ? effect : Json.parse(effect);
  }

  /** Contents of a box, or what fragments combine into. */
  get pool(): Triple[] {
    const effect = this.effectData as Triple[] | { pool?: Triple[] } | null;
    const pool = Array.isArray(effect) ? effect : effect?.pool;
    return Array.isArray(pool?.[0]) ? pool : [];
  }

  /** Undefined for boxes, even if heroes are in them. */
  override get heroCode(): number | undefined {
    if (Array.isArray(this.effectData)) return undefined;
    const [type, code] = this.pool[0] ?? [];
    return type === Entity.EEntityTypeHero ? code : undefined;
  }

  /** How many fragments combine into one thing; 0 for other items. */
  get compoundNum(): number {
    return (this.effectData as { compoundNum?: number } | null)?.compoundNum ?? 0;
  }

  /** Whether the item is combined instead of used. A single one may be enough. */
  get isFragment(): boolean {
    return this.compoundNum > 0 || this.config?.useType === UseType.Compound;
  }

  /** Server time in seconds; 0 means never. */
  get expiredDt(): number {
    return this.originData?.expiredDt ?? 0;
  }

  /** Offers to buy as many as are missing, if a shop sells them. */
  showBuyView(): void {
    const shopConfig = ShopLO.get(this.config?.goodsId ?? 0);
    if (!shopConfig) return;
    const { id, type, costs } = shopConfig;
    const isHere = stillHere();
    ShopModule.Ins.getShopInfo(type, () => {
      const goods = ShopModule.Ins.getLocalShopInfo(type)?.buyRecords.find((record) => record.id === id);
      if (!goods || !isHere()) return;
      const buyNum = Math.max(1, this.num - this.hasNum);
      openScreen("ShopBuyNumView", { shopConfig, type, buyNum, costs: costs.entites, id, grid: goods.grid, add10: true });
    });
  }
}

@RegisterEntityParser(Entity.EEntityTypeItem)
export class ItemEntityParser extends BaseEntityParser<SReward_GameDef_S2C> {
  override handleClientReward(): void {
    if (this.updateNumber <= BagModule.Ins.updateDataDt) return LogMgr.log("the bag holds this reward already", this.record);
    BagModule.Ins.addItem(this.record);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.AddItem, this.record);
  }

  override handleClientCost(): void {
    BagModule.Ins.removeItem(this.record);
  }
}
