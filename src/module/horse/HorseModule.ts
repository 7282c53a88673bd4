import { VehiclesLO } from "@/config/summoner";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { ins } from "@/extension/basecore/state";
import { type GameSpine, MODEL_QUALITY } from "@/extension/game/GameSpine";
import { SummonerModule } from "../summoner/SummonerModule";

export enum HorseEventType {
  horseUpdate = 0,
  /** The trainer got onto a vehicle, or off it. */
  summonerWear = 1,
  horseActivate = 2,
  horseUpList = 3,
}

/** The vehicles of trainer and heroes. */
@MVCRegister
export class HorseModule extends BaseModule {
  static get Ins(): HorseModule {
    return ins(HorseModule);
  }

  /** The vehicle that the trainer rides, 0 for none. */
  getSummonerHorseCode(): number {
    return SummonerModule.Ins.info?.vehicleCode ?? 0;
  }

  /** Shows a vehicle's layers behind its rider and before him; a code of 0 hides them. */
  updateHorseModuleByCode(code: number, back: GameSpine, front: GameSpine): void {
    const { model1 = "", model2 = "" } = VehiclesLO.get(code) ?? {};
    for (const [spine, model] of [[front, model1], [back, model2]] as const) {
      spine.node.active = model !== "";
      spine.qualityLevel = MODEL_QUALITY.HIGH;
      spine.source = model && ResPathUtils.getModelPath(`${model}/${model}`);
        spine.play(model, true);
    }
  }
}
