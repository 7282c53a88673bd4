import { VehiclesLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Vehicle_GameDef_S2C as Vehicle } from "@/proxy/proto/GameDefProto";
import { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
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
