import { ItemLO } from "@/config/item";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { BaseEntityDataLoader } from "../entity/BaseEntityDataLoader";
import { RegisterEntityLoader } from "../entity/EntityDataLoader";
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
