import type { Triple } from "@/config/table";
import { claimStatus, listOf, type ListRule } from "../activity";
import { multiply } from "../costs";
import { tries } from "./tries";

type Point = readonly [x: number, y: number];
/** Position of the figure, and of the building if it differs. */
type Place = readonly [role: Point, build?: Point];

export interface Board {
  startPoint: Point;
  /** `isFloat` shows single rewards in a bubble, `isShowNum` shows their number. */
  isFloat: boolean;
  isShowNum: boolean;
  buildScale: number;
  /** The cells in order from the start. The last one leads back to it. */
  posArr: readonly Place[];
}

/** Each place is `[x, y]` or `[x, y, buildX, buildY]`. */
const ring = (...places: readonly (readonly number[])[]): Place[] =>
  places.map(([x = 0, y = 0, buildX = x, buildY = y]) => [[x, y], [buildX, buildY]]);

const hills = (x: number): Place[] => ring(
  [0.5, 0], [x, 0.8], [-1.2, 1.7], [-2.1, 3.1, -2.2, 2.9], [-1.2, 3.8, -1.2, 4], [-0.3, 4.8], [0.7, 5.7], [-0.2, 6.7], [-1.2, 7.8],
  [-2.3, 8.6, -2.2, 8.8], [-1.3, 9.7], [-0.3, 10.6], [0.6, 11.6], [1.7, 10.5], [2.7, 9.6, 2.7, 9.8], [3.7, 8.6, 3.6, 8.6], [4.6, 7.6],
  [3.7, 6.8, 3.6, 6.7], [4.6, 5.6], [5.6, 4.6], [4.7, 3.7, 4.7, 3.9], [3.7, 2.7], [2.7, 1.7], [1.7, 0.7],
);

const floating = { isFloat: true, isShowNum: true, buildScale: 1 };
const plain = { isFloat: false, isShowNum: false, buildScale: 1 };

/** Boards by the name used in settings. Positions are in grid units. */
export const ActVIew343Config: Readonly<Record<string, Board>> = {
  ywly_bg_ywly: { startPoint: [-57, -267], ...floating, posArr: hills(-0.2) },
  ssy_bg_dafuweng: {
    startPoint: [-60, -265], ...floating,
    posArr: ring(
      [0, 0], [-1, 1, -2, 0], [-2, 2, -3, 1], [-3, 3, -4, 4], [-2, 4, -3, 5], [-1, 5, -2, 6], [0, 6, 1, 7], [-1, 7, 0, 8], [-2, 8, -3, 7],
      [-3, 9, -4, 10], [-2, 10, -3, 11], [-1, 11, -2, 12], [0, 12, 1, 13], [1, 11, 2, 12], [2, 10, 3, 11], [3, 9, 4, 10], [4, 8, 5, 9],
      [3, 7, 2, 6], [4, 6, 5, 7], [5, 5, 6, 6], [4, 4, 5, 3], [3, 3, 4, 2], [2, 2, 3, 1], [1, 1, 2, 0],
    ),
  },
  qrjhd_bg_lqxy: {
    startPoint: [0, -128], ...plain, buildScale: 0.8,
    posArr: ring(
      [0, 0], [-1, 1], [-2, 2], [-3, 3], [-4, 4], [-5, 5], [-4, 6], [-3, 7], [-2, 8], [-1, 7], [0, 6], [1, 7], [2, 8], [3, 7], [4, 6],
      [5, 5], [4, 4], [3, 3], [2, 2], [1, 1],
    ),
  },
  ldch_bg_drcp: { startPoint: [-58, -265], ...plain, buildScale: 0.8, posArr: hills(-0.3) },
  mywz_bg_mhly: { startPoint: [-58, -265], ...plain, posArr: hills(-0.3) },
};

type SentCost = readonly (readonly [type: number, code: number | string, num: number])[];

export type SentBoard = readonly [
  cells: readonly (readonly [index: number, rewards: readonly Triple[], building?: string])[], cost: SentCost,
  /** Reward for each round. */
  round?: readonly Triple[], unused?: null, unused?: null, unused?: null, board?: string,
];

const readBoard = ([cells, cost, round, , , , board = ""]: SentBoard) => ({
  cells: listOf(cells).map(([index, rewards, building]) => ({ index, rewards, building })),
  cost: cost.map(([type, code, num]): Triple => [type, Number(code), num]),
  round: listOf(round), board,
});
type DiceConfig = ReturnType<typeof readBoard>;

export interface DiceData {
  /** Index of the figure's cell. */
  id: number;
  /** Results of the last throws. */
  steps: number[];
  /** Cells walked since the run began. */
  walked: number;
  /** Number of rounds whose rewards have been claimed. */
  paid: number;
}

export const ringOf = ({ board }: DiceConfig): readonly Place[] => ActVIew343Config[board]?.posArr ?? [];
export const roundsOf = (config: DiceConfig, { walked }: DiceData): number => Math.floor(walked / (ringOf(config).length || Infinity));

/** A board to walk around by dice, with a reward for each round. Throws are operations. */
export const dice: ListRule<typeof readBoard, DiceData> = ({ config, data }) => {
  const { cost, round } = config;
  const throws = tries(cost);
  if (!round.length) return throws;
  const unpaidRounds = roundsOf(config, data) - data.paid;
  const max = ringOf(config).length;
  const rewards = multiply(round, Math.max(unpaidRounds, 1));
  return [{ id: 1, rewards, key: unpaidRounds ? max : data.id, max, status: claimStatus(unpaidRounds > 0) }, ...throws];
};
dice.readConfig = readBoard;
dice.initialData = { id: 0, steps: [], walked: 0, paid: 0 };
