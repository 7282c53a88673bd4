import { cans, type CansData, choiceOn, CHOSEN, floorOf, FLOORS, isChoiceFound, Operation } from "@/rules/activity/cans";
import { operations } from "../activity/operations";
import { randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

const POINTS_PER_CAN = 10;

/** Returns the data of a floor before any can is broken. */
const wholeFloor = (config: Parameters<typeof floorOf>[0], poollayerK: number): Partial<CansData> =>
  ({ poollayerK, gameJarShow: floorOf(config, { poollayerK }).cans.map(({ id }) => [id]), zMap: [], places: [] });

export default operations(cans)({
  firstData: ({ config }) => wholeFloor(config, 1),
  ranked: { figure: ({ grade }) => grade, residentPace: 8 },
  operate({ config, data, player }, { id, floor, place }) {
    if (id === Operation.Choose) {
      const choice = config.floors[Number(floor) - 1]?.choices[Number(place) - 1];
      const isFloorDone = floor === data.poollayerK && isChoiceFound(config, data);
      if (!choice || isFloorDone) refuse(ErrorCode.BadRequest);
      data.chosen[Number(floor) - 1] = Number(place);
      return {};
    }
    if (id === Operation.Climb) {
      if (!isChoiceFound(config, data)) refuse(ErrorCode.NotReached);
      Object.assign(data, wholeFloor(config, (data.poollayerK % FLOORS) + 1));
      return {};
    }
    const { cans, special } = floorOf(config, data);
    const wholePlaces = cans.map((_, index) => index + 1).filter((position) => !data.places.includes(position));
    if (id !== Operation.Break || !wholePlaces.includes(place as number)) return refuse(ErrorCode.BadRequest);
    const choice = choiceOn(config, data) ?? refuse(ErrorCode.NotReached);
    const wholeCans = cans.filter((can) => !data.zMap.includes(can.id));
    const can = randomOf(wholeCans);
    const prizes = can.group === CHOSEN ? [choice] : can.prizes;
    const isLastCan = wholeCans.length === 1;
    const settled = settle(player, config.cost, isLastCan ? [...prizes, special!] : prizes);
    data.zMap.push(can.id);
    data.places.push(place as number);
    data.grade += POINTS_PER_CAN;
    return settled;
  },
});
