import { VehiclesRefineLO } from "@/config/summoner";
import { vehicleStar, vehicleStep } from "../vehicles";
import type { ShareOf } from "../share";

/** All heroes gain by the level and tuning of the vehicles, as soon as there is one, and a rider by the stars of theirs. */
const vehicles: ShareOf = ({ uuid }, { vehicleInfo }, rows) => {
  const owned = [...(vehicleInfo?.vehicleList ?? [])];
  if (!owned.length) return {};
  const { level = 1, refineLv = 0 } = vehicleInfo!;
  const ridden = owned.find(({ heroUuid }) => uuid && heroUuid === uuid);
  return {
    attr: [
      ...(vehicleStep(level, rows)?.attr ?? []),
      ...(rows(VehiclesRefineLO).get(refineLv)?.attr ?? []),
      ...((ridden && vehicleStar(ridden.code ?? 0, ridden.starLv ?? 0, rows)?.attr) ?? []),
    ],
  };
};

export default vehicles;
