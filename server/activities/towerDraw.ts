import { cellsOf, floorsOf, isComplete, Operation, type TowerConfig, type TowerData, towerDraw } from "@/rules/activity/towerDraw";
import { operations } from "../activity/operations";
import { affordableTries, payTries } from "../activity/tries";
import { randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { randomInt } from "../random";

/** Places of a floor: its cells and decorations. */
const WIDTH = 6;

/** Returns the data of a player who enters a level. After the last one they repeat. Floors with a free place get a decoration. */
function enter(config: TowerConfig, level: number): Pick<TowerData, "typeLevels" | "levels" | "layers" | "decorationList"> {
  const typeLevels = ((level - 1) % Math.max(...config.floors.map(({ id }) => id))) + 1;
  const floors = floorsOf(config, { typeLevels }).filter(({ cells }) => cells.length < WIDTH);
  // The last cell is for the last reward.
  return { typeLevels, levels: level, layers: 1, decorationList: floors.map(({ layers }) => [layers, [1 + randomInt(WIDTH - 1)]]) };
}

export default operations(towerDraw)({
  firstData: ({ config }) => enter(config, 1),
  ranked: { figure: ({ jumps }) => jumps, residentPace: 2 },
  operate({ config, data, player, rows, held }, args) {
    if (args.id === Operation.NextTower) {
      if (!isComplete(config, data)) return refuse(ErrorCode.NotReached);
      Object.assign(data, enter(config, data.levels + 1), { receiveList: [], sendClientList: [] });
      return {};
    }
    if (isComplete(config, data)) return refuse(ErrorCode.BadRequest);
    const floors = floorsOf(config, data);
    const claimedIds = new Set(data.receiveList);
    const hitIds: number[] = [];
    const rewards = [];
    let { layers } = data;
    const costs = rows[0]!.costs!;
    const jumps = affordableTries(held, costs[0]!, args);
    while (hitIds.length < jumps) {
      const freeCells = cellsOf(floors[layers - 1]!, data).filter((cell) => cell && !claimedIds.has(cell.id));
      const { id, reward, isLast } = randomOf(freeCells.length > 1 ? freeCells.filter((cell) => !cell!.isLast) : freeCells)!;
      hitIds.push(id);
      claimedIds.add(id);
      rewards.push([reward]);
      if (isLast) break;
      if (freeCells.length === 1) layers++;
    }
    const settled = payTries(player, costs, rewards);
    Object.assign(data, { layers, receiveList: [...claimedIds], sendClientList: hitIds, jumps: data.jumps + hitIds.length });
    return settled;
  },
});
