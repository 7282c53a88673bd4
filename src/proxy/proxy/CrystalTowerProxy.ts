import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { CrystalTowerModule } from "@/module/crystal_tower/CrystalTowerModule";
import { CrystalTowerProto } from "../proto/CrystalTowerProto";
import { callBack, proxy } from "../proxy";

export class CrystalTowerProxy extends proxy("CrystalTower", CrystalTowerProto, {
  GetCrystalTowerInfoRResponse({ info }) {
    CrystalTowerModule.Ins.info = info;
  },

  ReceiveTargetRewardRResponse({ info, clientReward, clientCost }, args) {
    CrystalTowerModule.Ins.info = info;
    EntityDataParser.Ins.handleClientRewardAndCost(clientReward, clientCost);
    callBack(undefined, args);
  },
}) {}
