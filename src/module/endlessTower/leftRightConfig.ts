const layout = (
  bg: string, [bgPosX, bgPosy]: Pair, [AperturePosX, AperturePosY]: Pair, [lbX, lbY]: Pair, [modelX, modelY]: Pair,
  [modelScaleX, modelScaleY]: Pair, lineScaleX: number, [linePosX, linePosY]: Pair,
) => ({
  bg: `endlessTower/ui/${bg}`,
  bgPosX, bgPosy, AperturePosX, AperturePosY, lbX, lbY, modelX, modelY, modelScaleX, modelScaleY, lineScaleX, linePosX, linePosY,
});
type Pair = [number, number];

/** Layouts of a floor, from its middle: odd floors (1), even ones (0), and the first (9999). */
export const leftRightConfig: Readonly<Record<number, ReturnType<typeof layout>>> = {
  1: layout("slds_img_qiao3", [102, 0], [244, 165], [73, -95], [107, 52], [-0.4, 0.4], 1, [32, 10]),
  0: layout("slds_img_qiao2", [-87.5, 0], [-234.5, 165], [-78.5, -65], [-102.5, 65], [0.4, 0.4], -1, [12.5, 20]),
  9999: layout("slds_img_qiao1", [0, -187], [257, 165], [97, -75], [102, 52], [-0.4, 0.4], 1, [27, 10]),
};
