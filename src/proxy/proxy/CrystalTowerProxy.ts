import { CrystalTowerModule } from "@/module/crystal_tower/CrystalTowerModule";
import * as CrystalTowerProto from "../proto/CrystalTowerProto";
import { answer, proxy } from "../proxy";

export class CrystalTowerProxy extends proxy("CrystalTower", CrystalTowerProto, {
  GetCrystalTowerInfoRResponse({ info }) {
    CrystalTowerModule.Ins.info = info;
  },

  ReceiveTargetRewardRResponse(reply, args) {
    CrystalTowerModule.Ins.info = reply.info;
    answer(reply, args);
  },
}) {}
