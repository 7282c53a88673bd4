import { cans, type CansData, cansOn, choiceOn, CHOSEN, FLOORS, isFound, Operation, settingsOf } from "@/rules/activity/cans";
import { operations } from "../activity/operations";
import { randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

const POINTS = 10;

const floorOf = (config: Parameters<typeof cansOn>[0], floor: number): Pick<CansData, "poollayerK" | "gameJarShow" | "zMap" | "places"> =>
  ({ poollayerK: floor, gameJarShow: cansOn(config, floor).map(([id]) => [id]), zMap: [], places: [] });

export default operations(cans)({
  firstData: ({ config }) => floorOf(config, 1),
  ranked: { figure: ({ grade }) => grade, perStage: 8 },
  operate({ config, data, player }, { id, floor, place }) {
    const { choices, special, cost } = settingsOf(config);
    if (id === Operation.Choose) {
      const isOver = floor === data.poollayerK && isFound(config, data);
      if (!choices[Number(floor) - 1]?.[Number(place) - 1] || isOver) refuse(ErrorCode.BadRequest);
      data.chosen[Number(floor) - 1] = Number(place);
      return {};
    }
    if (id === Operation.Climb) {
      if (!isFound(config, data)) refuse(ErrorCode.NotReached);
      Object.assign(data, floorOf(config, (data.poollayerK % FLOORS) + 1));
      return {};
    }
    const all = cansOn(config, data.poollayerK);
    const whole = all.map((_, i) => i + 1).filter((one) => !data.places.includes(one));
    if (id !== Operation.Break || !whole.includes(place as number)) return refuse(ErrorCode.BadRequest);
    const choice = choiceOn(config, data, data.poollayerK) ?? refuse(ErrorCode.NotReached);
    const left = all.filter(([can]) => !data.zMap.includes(can));
    const [can, , prizes, , , group] = randomOf(left);
    const last = left.length === 1 ? [special[data.poollayerK - 1]!] : [];
    const settled = settle(player, cost, [...(group === CHOSEN ? [choice] : prizes), ...last]);
    data.zMap.push(can);
    data.places.push(place as number);
    data.grade += POINTS;
    return settled;
  },
});
