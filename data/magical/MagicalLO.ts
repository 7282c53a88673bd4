import { allTreasures, scrolls } from "./treasures";

export default [
  ...allTreasures.map(({ index, code, name, desc, color, entries, food }) => ({
    code, name, desc, color, icon: `treasure/${index}`, type: 1, starPoint: color - 2, initEntryNum: entries, exp: food,
  })),
  ...scrolls.map((scroll) => ({ ...scroll, icon: "treasure/exp", type: 2, starPoint: 0, initEntryNum: [] })),
];
