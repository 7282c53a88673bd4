import { HorseModule } from "@/module/horse/HorseModule";
import type { VehicleInfo_GameDef_S2C as VehicleInfo } from "../proto/GameDefProto";
import * as VehicleProto from "../proto/VehicleProto";
import { proxy } from "../proxy";

const ifSent = (apply: (info: VehicleInfo) => void) => (reply: { vehicleInfo?: VehicleInfo }): void => {
  if (reply.vehicleInfo) apply(reply.vehicleInfo);
};

const updateList = ifSent(({ vehicleList }) => HorseModule.Ins.updateHorseList(vehicleList));

export class VehicleProxy extends proxy("Vehicle", VehicleProto, {
  getVehicleInfoRResponse: (reply) => HorseModule.Ins.firstUpdate(reply),

  vehicleUpGradeRResponse: ifSent(({ level }) => HorseModule.Ins.levelUpdate(level)),
  vehicleUpStarLvRResponse: updateList,
  vehiclePutOnRResponse: updateList,
  vehicleRefineRResponse: ifSent(({ refineLv }) => HorseModule.Ins.refineUpdate(refineLv)),

  vehiclePutOnSummonerRResponse({ summonerInfo }) {
    HorseModule.Ins.summonerPutOnAndDown(summonerInfo);
  },

  vehicleListPPush({ vehicleInfo }) {
    if (!vehicleInfo) return;
    const { level = 1, refineLv = 0, vehicleList } = vehicleInfo;
    HorseModule.Ins.updateHorseList(vehicleList, true);
    HorseModule.Ins.levelUpdate(level);
    HorseModule.Ins.refineUpdate(refineLv);
  },
  // The client never requests a rollback. The server sends the results in other messages.
}, { unsettled: ["vehicleRollBackR"] }) {}
