import { isSolved, lanternRiddle, lanternsOf, Operation, type RiddleData } from "@/rules/activity/lanternRiddle";
import { Lantern, touchLantern } from "@/rules/lanterns";
import { operations } from "../activity/operations";
import { randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

const SIDE = 5;
const BLOCKED = 4;

interface Kept extends RiddleData {
  /** The board as the level began. */
  start?: string;
}

const textOf = (cells: readonly Lantern[]): string =>
  JSON.stringify(Array.from({ length: SIDE }, (_, row) => cells.slice(row * SIDE, (row + 1) * SIDE)));

/** Makes a solvable board: `level + 2` random moves, starting from the solved one. */
function lay(level: number): Pick<Kept, "start" | "lanternData"> {
  const all = Array.from({ length: SIDE ** 2 }, (_, i) => i);
  const blocked = new Set(Array.from({ length: Math.min(Math.floor(level / 3), BLOCKED) }, () => randomOf(all)));
  const free = all.filter((cell) => !blocked.has(cell));
  let cells = all.map((cell): Lantern => (blocked.has(cell) ? Lantern.Blocked : Lantern.Lit));
  for (let i = 0; i < level + 2 && free.length; i++) cells = touchLantern(cells, free.splice(free.indexOf(randomOf(free)), 1)[0]!);
  if (isSolved(cells)) return lay(level);
  return { lanternData: textOf(cells), start: textOf(cells) };
}

export const layAnew = (data: RiddleData): void => void Object.assign(data, lay(data.level));

export default operations(lanternRiddle)({
  firstData: () => lay(1),
  operate({ config: { t_level }, data, player }, { id, pos }) {
    const level = t_level[data.level - 1] ?? refuse(ErrorCode.Limit);
    if (id === Operation.Reset) {
      data.lanternData = (data as Kept).start!;
      return {};
    }
    const [row, column] = (Array.isArray(pos) ? pos : []) as unknown[];
    const isCell = [row, column].every((one) => typeof one === "number" && Number.isInteger(one) && one >= 1 && one <= SIDE);
    const cells = lanternsOf(data);
    const touched = (Number(row) - 1) * SIDE + Number(column) - 1;
    if (id !== Operation.Move || !isCell || cells[touched] === Lantern.Blocked) return refuse(ErrorCode.BadRequest);
    const after = touchLantern(cells, touched);
    if (!isSolved(after)) {
      data.lanternData = textOf(after);
      return {};
    }
    const settled = settle(player, [], level.reward);
    data.level++;
    if (t_level[data.level - 1]) layAnew(data);
    else data.lanternData = textOf(after);
    return settled;
  },
});
