const ODD = {
  bg: "endlessTower/ui/slds_img_qiao3", bgPosX: 102, bgPosy: 0, AperturePosX: 244, AperturePosY: 165, lbX: 73, lbY: -95,
  modelX: 107, modelY: 52, modelScaleX: -0.4, modelScaleY: 0.4, lineScaleX: 1, linePosX: 32, linePosY: 10,
};
const EVEN: typeof ODD = {
  bg: "endlessTower/ui/slds_img_qiao2", bgPosX: -87.5, bgPosy: 0, AperturePosX: -234.5, AperturePosY: 165, lbX: -78.5, lbY: -65,
  modelX: -102.5, modelY: 65, modelScaleX: 0.4, modelScaleY: 0.4, lineScaleX: -1, linePosX: 12.5, linePosY: 20,
};
const FIRST: typeof ODD = {
  bg: "endlessTower/ui/slds_img_qiao1", bgPosX: 0, bgPosy: -187, AperturePosX: 257, AperturePosY: 165, lbX: 97, lbY: -75,
  modelX: 102, modelY: 52, modelScaleX: -0.4, modelScaleY: 0.4, lineScaleX: 1, linePosX: 27, linePosY: 10,
};

/** Key of the first floor's layout. */
export const FIRST_FLOOR = 9999;
/** Layouts by `floor % 2`. Positions count from the floor's middle. */
export const leftRightConfig: Readonly<Record<number, typeof ODD>> = { 1: ODD, 0: EVEN, [FIRST_FLOOR]: FIRST };
