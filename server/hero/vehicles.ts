import type { Fill } from "@/extension/socket/fields";
import type { VehicleInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { Player } from "../Player";
import { records } from "../records";

/** Levels that all vehicles of a player share. */
export const vehicleLevels = records("Vehicle", () => ({ level: 1, refineLv: 0 }));

export const vehicleInfo = (player: Player, vehicleList = player.holdings.vehicles): Fill<VehicleInfo_GameDef_S2C> => ({
  ...vehicleLevels(player),
  vehicleList,
});
