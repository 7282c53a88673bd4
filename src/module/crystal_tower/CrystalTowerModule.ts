import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { SCrystalTower_CrystalTower_S2C } from "@/proxy/proto/CrystalTowerProto";

export enum CrystalTowerEventType {
  InfoUpdate = 0,
  ClickSmallBox = 1,
  ClickGrid = 2,
}

/** The tower where the player's crystals are opened. */
@MVCRegister
export class CrystalTowerModule extends BaseModule {
  static get Ins(): CrystalTowerModule {
    return ins(CrystalTowerModule);
  }

  private record: SCrystalTower_CrystalTower_S2C | undefined;

  /** None before the server has told. */
  get info(): SCrystalTower_CrystalTower_S2C | undefined {
    return this.record;
  }

  set info(record: SCrystalTower_CrystalTower_S2C | undefined) {
    this.record = record;
    this.dispatchEvent(CrystalTowerEventType.InfoUpdate);
  }
}
