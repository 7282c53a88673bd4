import { VehiclesRefineLO } from "@/config/summoner";
import { vehicleLevel, vehicleSkills, vehicleStar, vehicleStep } from "../vehicles";
import type { HeroBonusRule } from "../heroBonus";

/** Once there is a vehicle, the vehicles' level and tuning strengthen all heroes; a vehicle's stars and skills only its rider. */
const vehicles: HeroBonusRule = ({ uuid }, { vehicleInfo }, rows) => {
  const ownedVehicles = [...(vehicleInfo?.vehicleList ?? [])];
  if (!ownedVehicles.length) return {};
  const { level = 1, refineLv = 0 } = vehicleInfo!;
  const ridden = ownedVehicles.find(({ heroUuid }) => uuid && heroUuid === uuid);
  const { code = 0, starLv = 0 } = ridden ?? {};
  const { level: shownLevel } = vehicleLevel(level, rows);
  return {
    skills: vehicleSkills(code, starLv, rows).flatMap((skill) => (skill.level <= shownLevel ? skill.code : [])),
    attr: [
      ...(vehicleStep(level, rows)?.attr ?? []),
      ...(rows(VehiclesRefineLO).get(refineLv)?.attr ?? []),
      ...(vehicleStar(code, starLv, rows)?.attr ?? []),
    ],
  };
};

export default vehicles;
