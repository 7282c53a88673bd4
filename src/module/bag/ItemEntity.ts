import { ItemLO } from "@/config/item";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { SReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { BagModule } from "./BagModule";

@RegisterEntityLoader(Entity.EEntityTypeItem)
export class ItemDataLoader extends BaseEntityDataLoader {
  get config(): ItemLO | null | undefined {
    return ItemLO.get(this.code);
  }

  get name(): string {
    return this.config?.name ?? "";
  }

  get desc(): string {
    return this.config?.desc ?? "";
  }

  get icon(): string {
    return this.config ? ResPathUtils.getShuzhiPath(this.config.icon) : "";
  }

  get color(): number {
    return this.config?.color ?? 0;
  }

  get hasNum(): number {
    return BagModule.Ins.getItemNumByID(this.code);
  }
}

@RegisterEntityParser(Entity.EEntityTypeItem)
export class ItemEntityParser extends BaseEntityParser<SReward_GameDef_S2C> {
  handleClientReward(): void {
    if (this.turn <= BagModule.Ins.updateDataDt) return;
    BagModule.Ins.addItem(this.record);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.AddItem, this.record);
  }

  handleClientCost(): void {
    BagModule.Ins.removeItem(this.record);
  }
}
