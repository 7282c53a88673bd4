import { VehiclesLO } from "@/config/summoner";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Rect } from "@/engine/geometry";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Vehicle_GameDef_S2C as Vehicle } from "@/proxy/proto/GameDefProto";
import { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { EntityActionType } from "../common/entites/EntityActionType";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { HorseModule } from "./HorseModule";

@RegisterEntityLoader(Entity.EEntityTypeVehicle)
export class HorseLoader extends BaseEntityDataLoader<Vehicle> {
  get config(): VehiclesLO | null {
    return VehiclesLO.get(this.code);
  }

  get hasNum(): number {
    return HorseModule.Ins.getHorseByCode(this.code) ? 1 : 0;
  }

  /** One of the player's own shows all that it gives. */
  override showDetails(action = EntityActionType.Detial_User, area?: Rect): void {
    const horseInfo = HorseModule.Ins.getHorseByCode(this.code);
    if (!horseInfo || action === EntityActionType.Detial_Reward) return super.showDetails(action, area);
    const { getReallyLevel: horseLevelBig, horseMainLevel: horseLevelPre } = HorseModule.Ins;
    UIMgr.Ins.open("HorseDetailView", UILayerType.View, { horseInfo, horseLevelBig, horseLevelPre });
  }

  protected override findHeld(): Vehicle | undefined {
    return HorseModule.Ins.getHorseByCode(this.code);
  }
}

@RegisterEntityParser(Entity.EEntityTypeVehicle)
export class HorseEntityParser extends BaseEntityParser<Vehicle> {
  override handleClientReward(): void {
    HorseModule.Ins.updateOneHorse(this.record);
  }
}
