import { leaders, recommended } from "./leaders";

const NAMES = ["苔石回廊", "幽光洞窟", "深渊王座"];
/** On each layer. */
const EVENTS = [[1, 3], [2, 1], [4, 3], [5, 2], [6, 1], [7, 1], [8, 2], [9, 1], [10, 1]];
const MINE = 3;
/** By so many stages the guards are weaker than the gatekeeper. */
const EASIER = 12;
/** Wounds stay: a run takes the strength for so many stages more than a single fight. */
const SPARE = 4;

export default NAMES.map((name, i) => {
  const id = i + 1;
  const stage = 20 + 10 * id;
  return {
    id, name, size: 30, events: [[MINE, 3 + id], ...EVENTS],
    guards: leaders(stage - EASIER), guardCapacity: recommended(stage - EASIER + SPARE),
    boss: leaders(stage, true), bossCapacity: recommended(stage + SPARE),
  };
});
