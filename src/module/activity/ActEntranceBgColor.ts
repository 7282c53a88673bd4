/** Background of a page in its window. */
export enum ActEntranceBgColor {
  DeepBrown = 0,
  LightBrown = 1,
  Purple = 2,
  Red = 3,
}
