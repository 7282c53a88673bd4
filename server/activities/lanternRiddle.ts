import { isSolved, lanternRiddle, lanternsOf, Operation, type RiddleData } from "@/rules/activity/lanternRiddle";
import { Lantern, touchLantern } from "@/rules/lanterns";
import { operations } from "../activity/operations";
import { randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

const SIDE = 5;
const MAX_BLOCKED = 4;

interface SavedRiddle extends RiddleData {
  /** The board as the level began. */
  start?: string;
}

/** Converts a board to the form in which it's sent. */
const textOf = (cells: readonly Lantern[]): string =>
  JSON.stringify(Array.from({ length: SIDE }, (_, row) => cells.slice(row * SIDE, (row + 1) * SIDE)));

/** Makes a solvable board: `level + 2` random moves, starting from the solved one. */
function newBoard(level: number): Pick<SavedRiddle, "start" | "lanternData"> {
  const places = Array.from({ length: SIDE ** 2 }, (_, i) => i);
  const blocked = new Set(Array.from({ length: Math.min(Math.floor(level / 3), MAX_BLOCKED) }, () => randomOf(places)));
  const untouched = places.filter((place) => !blocked.has(place));
  let lanterns = places.map((place): Lantern => (blocked.has(place) ? Lantern.Blocked : Lantern.Lit));
  for (let i = 0; i < level + 2 && untouched.length; i++) {
    const touched = randomOf(untouched);
    untouched.splice(untouched.indexOf(touched), 1);
    lanterns = touchLantern(lanterns, touched);
  }
  if (isSolved(lanterns)) return newBoard(level);
  return { lanternData: textOf(lanterns), start: textOf(lanterns) };
}

/** Replaces the current level's board. */
export function replaceBoard(data: RiddleData): void {
  Object.assign(data, newBoard(data.level));
}

export default operations(lanternRiddle)({
  firstData: () => newBoard(1),
  operate({ config: { t_level }, data, player }, { id, pos }) {
    const level = t_level[data.level - 1] ?? refuse(ErrorCode.Limit);
    if (id === Operation.Reset) {
      data.lanternData = (data as SavedRiddle).start!;
      return {};
    }
    const [row, column] = (Array.isArray(pos) ? pos : []) as unknown[];
    const isOnBoard = [row, column].every((index) => Number.isInteger(index) && Number(index) >= 1 && Number(index) <= SIDE);
    const lanterns = lanternsOf(data);
    const touched = (Number(row) - 1) * SIDE + Number(column) - 1;
    if (id !== Operation.Move || !isOnBoard || lanterns[touched] === Lantern.Blocked) return refuse(ErrorCode.BadRequest);
    const newLanterns = touchLantern(lanterns, touched);
    if (!isSolved(newLanterns)) {
      data.lanternData = textOf(newLanterns);
      return {};
    }
    const settled = settle(player, [], level.reward);
    data.level++;
    if (t_level[data.level - 1]) replaceBoard(data);
    else data.lanternData = textOf(newLanterns);
    return settled;
  },
});
