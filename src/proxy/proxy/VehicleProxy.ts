import type { EventArgs } from "@/extension/eventListener/Listener";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { HorseModule } from "@/module/horse/HorseModule";
import type { SClientCost_GameDef_S2C, VehicleInfo_GameDef_S2C } from "../proto/GameDefProto";
import * as VehicleProto from "../proto/VehicleProto";
import { callBack, proxy } from "../proxy";

interface Change {
  clientCost?: SClientCost_GameDef_S2C;
  vehicleInfo?: VehicleInfo_GameDef_S2C;
}

/** Pays for a change and applies it, then tells who waits for it. */
const changed = (apply: (info: VehicleInfo_GameDef_S2C) => void) => (reply: Change, args: EventArgs): void => {
  EntityDataParser.Ins.handleClientRewardAndCost(undefined, reply.clientCost);
  if (reply.vehicleInfo) apply(reply.vehicleInfo);
  callBack(reply, args);
};

const updateList = changed(({ vehicleList }) => HorseModule.Ins.updateHorseList(vehicleList));

export class VehicleProxy extends proxy("Vehicle", VehicleProto, {
  getVehicleInfoRResponse(reply) {
    HorseModule.Ins.firstUpdate(reply);
  },

  vehicleUpGradeRResponse: changed(({ level }) => HorseModule.Ins.levelUpdate(level)),
  vehicleUpStarLvRResponse: updateList,
  vehiclePutOnRResponse: updateList,
  vehicleRefineRResponse: changed(({ refineLv }) => HorseModule.Ins.refineUpdate(refineLv)),

  /** Nobody asks for it: the server tells what has come of it. */
  vehicleRollBackRResponse() {},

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
}) {}
