import { VehiclesRefineLO } from "@/config/summoner";
import type { Triple } from "@/config/table";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as VehicleProto from "@/proxy/proto/VehicleProto";
import { mergeAmounts } from "@/rules/costs";
import { vehicleStar, vehicleStep } from "@/rules/vehicles";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { ownHero } from "../hero/heroes";
import { summoner, summonerInfo } from "../hero/summoner";
import { vehicleInfo, vehicleLevels } from "../hero/vehicles";
import type { Vehicle } from "../holdings/vehicle";
import { changeHoldings, type Player } from "../Player";
import { settle } from "../settle";
import { rows } from "../tables";

const ownVehicle = ({ holdings }: Player, code: number): Vehicle =>
  holdings.vehicles?.find((vehicle) => vehicle.code === code) ?? refuse(ErrorCode.Missing);

/** Changes a player's vehicles, and returns those that differ. */
function changeVehicles(player: Player, changed: (vehicle: Vehicle) => Vehicle): Vehicle[] {
  const before = player.holdings.vehicles ?? [];
  const vehicles = before.map(changed);
  changeHoldings(player, { vehicles });
  return vehicles.filter((vehicle, index) => vehicle !== before[index]);
}

/** Charges for all steps. Refused if there aren't so many. */
function pay(player: Player, steps: number, costsOf: (step: number) => readonly Triple[] | undefined) {
  if (!player.holdings.vehicles?.length) refuse(ErrorCode.Missing);
  if (steps < 1) refuse(ErrorCode.BadRequest);
  const costs: Triple[] = [];
  for (let step = 0; step < steps; step++) {
    const price = costsOf(step);
    if (!price?.length) refuse(ErrorCode.Limit);
    costs.push(...price);
  }
  return settle(player, mergeAmounts(costs));
}

export default family("Vehicle", Feature.Vehicle, VehicleProto, {
  getVehicleInfo: (_message, { player }) => ({ vehicleInfo: vehicleInfo(player) }),

  vehicleUpGrade({ lv = 1 }, { player }) {
    const levels = vehicleLevels(player);
    const { clientCost } = pay(player, lv, (step) => vehicleStep(levels.level + step, rows)?.costs);
    levels.level += lv;
    return { clientCost, vehicleInfo: vehicleInfo(player) };
  },

  vehicleRefine({ lv = 1 }, { player }) {
    const levels = vehicleLevels(player);
    const { clientCost } = pay(player, lv, (step) => rows(VehiclesRefineLO).get(levels.refineLv + step)?.costs);
    levels.refineLv += lv;
    return { clientCost, vehicleInfo: vehicleInfo(player) };
  },

  vehicleUpStarLv({ code = 0 }, { player }) {
    const { starLv } = ownVehicle(player, code);
    const { clientCost } = pay(player, 1, () => vehicleStar(code, starLv, rows)?.costs);
    const changed = changeVehicles(player, (vehicle) => (vehicle.code === code ? { ...vehicle, starLv: starLv + 1 } : vehicle));
    return { clientCost, vehicleInfo: vehicleInfo(player, changed) };
  },

  /** Frees its last rider and the hero's last vehicle. */
  vehiclePutOn({ code = 0, heroUuid }, { player }) {
    const { uuid } = ownHero(player, heroUuid);
    if (code) ownVehicle(player, code);
    const changed = changeVehicles(player, (vehicle) => {
      const isHerosVehicle = vehicle.heroUuid === uuid;
      if (vehicle.code === code) return isHerosVehicle ? vehicle : { ...vehicle, heroUuid: uuid };
      return isHerosVehicle ? { ...vehicle, heroUuid: "" } : vehicle;
    });
    return { vehicleInfo: vehicleInfo(player, changed) };
  },

  vehiclePutOnSummoner({ code = 0 }, { player }) {
    if (code) ownVehicle(player, code);
    summoner(player).vehicleCode = code;
    return { summonerInfo: summonerInfo(player) };
  },
});
