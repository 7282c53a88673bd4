import type { EventArgs } from "@/extension/eventListener/Listener";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { HorseModule } from "@/module/horse/HorseModule";
import type { SClientCost_GameDef_S2C, VehicleInfo_GameDef_S2C } from "../proto/GameDefProto";
import * as VehicleProto from "../proto/VehicleProto";
import { callBack, proxy } from "../proxy";

/** Applies a change, then tells who waits for it. */
function changed(reply: { clientCost?: SClientCost_GameDef_S2C; vehicleInfo?: VehicleInfo_GameDef_S2C }, args: EventArgs): void {
  EntityDataParser.Ins.handleClientRewardAndCost(undefined, reply.clientCost);
  HorseModule.Ins.updateInfo(reply.vehicleInfo);
  callBack(reply, args);
}

export class VehicleProxy extends proxy("Vehicle", VehicleProto, {
  getVehicleInfoRResponse: changed,
  vehicleUpGradeRResponse: changed,
  vehicleUpStarLvRResponse: changed,
  vehiclePutOnRResponse: changed,
  vehicleRefineRResponse: changed,

  vehiclePutOnSummonerRResponse({ summonerInfo }) {
    HorseModule.Ins.summonerPutOnAndDown(summonerInfo);
  },

  vehicleListPPush({ vehicleInfo }) {
    HorseModule.Ins.updateInfo(vehicleInfo, true);
  },
}) {}
