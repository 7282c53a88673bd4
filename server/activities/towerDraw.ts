import { cellsOf, floorsOf, isComplete, type TowerConfig, type TowerData, towerDraw } from "@/rules/activity/towerDraw";
import { operations } from "../activity/operations";
import { affordableTries, payTries } from "../activity/tries";
import { randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { randomInt } from "../random";

/** Cells of a floor. */
const WIDTH = 6;

/** Floors with a free cell get a decoration. */
function enter(config: TowerConfig, level: number): Pick<TowerData, "typeLevels" | "levels" | "layers" | "decorationList"> {
  const typeLevels = ((level - 1) % Math.max(...config.floors.map(({ id }) => id))) + 1;
  const floors = floorsOf(config, { typeLevels }).filter(({ cells }) => cells.length < WIDTH);
  // The last cell is for the last reward.
  return { typeLevels, levels: level, layers: 1, decorationList: floors.map(({ layers }) => [layers, [1 + randomInt(WIDTH - 1)]]) };
}

export default operations(towerDraw)({
  firstData: ({ config }) => enter(config, 1),
  ranked: { figure: ({ jumps }) => jumps, perStage: 2 },
  operate({ config, data, player, rows, held }, args) {
    if (args.id === 1) {
      if (!isComplete(config, data)) return refuse(ErrorCode.NotReached);
      Object.assign(data, enter(config, data.levels + 1), { receiveList: [], sendClientList: [] });
      return {};
    }
    if (isComplete(config, data)) return refuse(ErrorCode.BadRequest);
    const floors = floorsOf(config, data);
    const taken = new Set(data.receiveList);
    const hits: number[] = [];
    const found = [];
    let { layers } = data;
    const costs = rows[0]!.costs!;
    for (let left = affordableTries(held, costs[0]!, args); left > 0; left--) {
      const free = cellsOf(floors[layers - 1]!, data).filter((cell) => cell && !taken.has(cell.id));
      // The cell that ends the level comes last.
      const { id, reward, flag } = randomOf(free.length > 1 ? free.filter((cell) => cell!.flag) : free)!;
      hits.push(id);
      taken.add(id);
      found.push([reward]);
      if (!flag) break;
      if (free.length === 1) layers++;
    }
    const settled = payTries(player, costs, found);
    Object.assign(data, { layers, receiveList: [...taken], sendClientList: hits, jumps: data.jumps + hits.length });
    return settled;
  },
});
