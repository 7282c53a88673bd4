import { FishLO } from "@/config/fishing";
import type { BaseItemType } from "@/core/constant/ClientEnum";
import type { Rect } from "@/engine/geometry";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Fish_GameDef_S2C as Fish, UuidCostInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { BaseEntityDataLoader, type IEntityData } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import type { BaseItemRenderData } from "../common/entites/BaseItemRenderData";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { openScreen } from "../common/openScreen";
import { FishingModule } from "./FishingModule";

@RegisterEntityLoader(Entity.EEntityTypeFish)
export class FishDataLoader extends BaseEntityDataLoader<Fish> {
  get config(): FishLO | null {
    return FishLO.get(this.code);
  }

  override get desc(): string {
    return this.config?.desc1 ?? "";
  }

  get originIcon(): string {
    return this.config?.icon ?? "";
  }

  get size(): number {
    return this.originData?.size ?? 0;
  }

  /** Number of fish of this species that the player has. */
  get hasNum(): number {
    return FishingModule.Ins.fishList.getArray().filter(({ code }) => code === this.code).length;
  }

  override getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    const data = super.getItemRenderData(itemType);
    Object.assign(data, { iconScale: 1.2, nameColor: 0xffffff });
    // A single fish shows no number.
    if (this.originData) data.num = undefined;
    return data;
  }

  override showDetails(_action?: unknown, posInfo?: Rect): void {
    openScreen("FishingSimpleDetailView", { fishCode: this.code, posInfo });
  }

  override showGetWay(): void {
    FishingModule.Ins._openFishView();
  }

  protected override findHeld({ uuid }: IEntityData): Fish | undefined {
    return uuid ? FishingModule.Ins.getFish(uuid) : undefined;
  }
}

@RegisterEntityParser(Entity.EEntityTypeFish)
export class FishEntityParser extends BaseEntityParser<Fish | UuidCostInfo_GameDef_S2C> {
  override handleClientReward(): void {
    FishingModule.Ins.addFish(this.record as Fish);
  }

  override handleClientCost(): void {
    FishingModule.Ins.removeFish(this.record.uuid ?? "");
  }
}
