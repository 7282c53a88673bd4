import { VehiclesLO } from "@/config/summoner";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import type { BaseItemType } from "@/core/constant/ClientEnum";
import { i18n } from "@/extension/language/i18n";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Vehicle_GameDef_S2C as Vehicle } from "@/proxy/proto/GameDefProto";
import { BaseEntityDataLoader, type IEntityData } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { type BaseItemRenderData, LEVEL_PLACE, STARS_LEFT } from "../common/entites/BaseItemRenderData";
import { EntityActionType } from "../common/entites/EntityActionType";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { openScreen } from "../common/openScreen";
import { HorseModule } from "./HorseModule";

@RegisterEntityLoader(Entity.EEntityTypeVehicle)
export class HorseDataLoader extends BaseEntityDataLoader<Vehicle> {
  private readonly horseLevel: number | undefined;

  constructor(data: IEntityData<Vehicle>) {
    super(data);
    this.horseLevel = data.horseLevel;
  }

  get config(): VehiclesLO | null {
    return VehiclesLO.get(this.code);
  }

  override get name(): string {
    return this.config?.name ?? i18n("载具");
  }

  override get desc(): string {
    return "";
  }

  get hasNum(): number {
    return this.originData ? 1 : this.num;
  }

  override get heldNum(): number {
    return HorseModule.Ins.getHorseByCode(this.code) ? 1 : 0;
  }

  override getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    const { originData, horseLevel } = this;
    const level = originData ? (horseLevel ?? HorseModule.Ins.getReallyLevel) : -1;
    const starInfo = { starLevel: originData?.starLv ?? 0, gap: GeneralConfig.getHeroStarGapForBaseItem() };
    const look = { num: undefined, level, levelPos: LEVEL_PLACE, starInfo, ...STARS_LEFT, starScale: 0.9 };
    return Object.assign(super.getItemRenderData(itemType), look);
  }

  /** Only vehicles that the player owns have details. */
  override hasDetails(action: EntityActionType): boolean {
    return !!this.originData && action !== EntityActionType.Detial_Reward;
  }

  override showDetails(action = EntityActionType.Detial_User): void {
    const { originData: horseInfo } = this;
    if (!this.hasDetails(action)) return;
    const { getReallyLevel: horseLevelBig, horseMainLevel: horseLevelPre } = HorseModule.Ins;
    openScreen("HorseDetailView", { horseInfo: horseInfo!, horseLevelBig, horseLevelPre });
  }

  override showGetWay(): void {}

  protected override findHeld({ code }: IEntityData): Vehicle | undefined {
    return HorseModule.Ins.getHorseByCode(code);
  }
}

@RegisterEntityParser(Entity.EEntityTypeVehicle)
export class HorseEntityParser extends BaseEntityParser<Vehicle> {
  override handleClientReward(): void {
    HorseModule.Ins.updateOneHorse(this.record);
  }
}
