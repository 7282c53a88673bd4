import { CrystalTowerModule } from "@/module/crystal_tower/CrystalTowerModule";
import * as CrystalTowerProto from "../proto/CrystalTowerProto";
import { proxy } from "../proxy";

export class CrystalTowerProxy extends proxy("CrystalTower", CrystalTowerProto, {
  GetCrystalTowerInfoRResponse({ info }) {
    CrystalTowerModule.Ins.info = info;
  },

  ReceiveTargetRewardRResponse({ info }) {
    CrystalTowerModule.Ins.info = info;
  },
}) {}
