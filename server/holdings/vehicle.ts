import { VehiclesLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { ErrorCode, refuse } from "../errors";
import type { Holding } from "../Holding";
import { row } from "../tables";

export interface Vehicle {
  code: number;
  starLv: number;
  /** Who rides it. */
  heroUuid?: string;
}

declare module "../Player" {
  interface Holdings {
    vehicles?: Vehicle[];
  }
}

/** Players have each one once. */
export default {
  type: Entity.EEntityTypeVehicle,
  list: "vehicles",
  give(holdings, code, num) {
    row(VehiclesLO, code);
    holdings.vehicles ??= [];
    if (num > 1 || holdings.vehicles.some((vehicle) => vehicle.code === code)) refuse(ErrorCode.Limit);
    const vehicle = { code, starLv: 0 };
    holdings.vehicles.push(vehicle);
    return [vehicle];
  },
} satisfies Holding;
