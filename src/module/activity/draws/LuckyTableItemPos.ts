type Point = readonly [x: number, y: number];

/** Where twelve cells stand around a board, from its upper left corner on. */
export const LuckyTableItemPos: readonly Point[] = [
  [-292, 406], [-105, 406], [80, 406], [265, 406], [265, 209], [265, 9], [265, -186], [80, -186], [-109, -186], [-292, -189], [-292, 10],
  [-292, 209],
];

const LEFT = -150;
const TOP = 244;
const STEP = 319 / 3;

/** The stops of the track inside, one beside each cell. */
export const LuckyTableItemPos_runWay: readonly Point[] = [
  [LEFT, TOP], [-50, TOP], [50, TOP], [-LEFT, TOP], [-LEFT, TOP - STEP], [-LEFT, TOP - 2 * STEP], [-LEFT, TOP - 3 * STEP],
  [50, TOP - 3 * STEP], [-50, TOP - 3 * STEP], [LEFT, TOP - 3 * STEP], [LEFT, TOP - 2 * STEP], [LEFT, TOP - STEP],
];

/** Position and angle of the arrows that lead to each cell. */
export const luckyTable_arrow: readonly (readonly [...Point, angle: number])[] = [
  [-280, 272, 0], [-183, 370, 90], [-2, 370, 90], [179, 370, 90], [278, 272, 180], [278, 76, 180], [278, -120, 180], [179, -222, -90],
  [-2, -222, -90], [-183, -222, -90], [-280, -120, 0], [-280, 73, 0],
];
