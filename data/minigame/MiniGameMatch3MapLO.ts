/** Kinds, begun sets at a time, tiles in each fan, and the rows of each layer. */
const levels: [kinds: number, open: number, fans: number, layers: string][] = [
  [3, 1, 0, "333 3333"],
  [6, 2, 0, "4554 3443 343"],
  [8, 2, 3, "45654 3443 232"],
  [9, 2, 6, "456654 45554 2332"],
  [10, 3, 6, "566665 45554 3443 13"],
  [11, 3, 6, "3556553 445544 34443 3443"],
  [12, 3, 9, "6666666 555555 44444 23332"],
  [13, 3, 9, "4676764 566665 45554 3443 222"],
  [14, 3, 9, "7777777 666666 55555 4444 333"],
  [15, 3, 9, "7777777 676767 666666 55555 4444 333"],
];

export default levels.map(([kinds, open, fans, layers], i) => ({ id: i + 1, kinds, open, fans, layers }));
