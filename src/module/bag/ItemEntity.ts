import { ItemLO } from "@/config/item";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import type { Item_Bag_S2C } from "@/proxy/proto/BagProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { SReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { BagModule } from "./BagModule";

@RegisterEntityLoader(Entity.EEntityTypeItem)
export class ItemDataLoader extends BaseEntityDataLoader<Item_Bag_S2C> {
  get config(): ItemLO | null | undefined {
    return ItemLO.get(this.code);
  }

  get hasNum(): number {
    return BagModule.Ins.getItemNumByID(this.code);
  }

  /** Server seconds; 0 never comes. */
  get expiredDt(): number {
    return this.originData?.expiredDt ?? 0;
  }
}

@RegisterEntityParser(Entity.EEntityTypeItem)
export class ItemEntityParser extends BaseEntityParser<SReward_GameDef_S2C> {
  override handleClientReward(): void {
    if (this.turn <= BagModule.Ins.updateDataDt) return;
    BagModule.Ins.addItem(this.record);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.AddItem, this.record);
  }

  override handleClientCost(): void {
    BagModule.Ins.removeItem(this.record);
  }
}
