import { stepCodes } from "./steps";
import { EXPERIENCE, HOOK, level, LINE, LUCK, SIZE } from "./waters";

const TOP = 20;

export default level(1, TOP).map((at) => ({
  level: at,
  name: at < 5 ? "见习渔夫" : at < 10 ? "熟练渔夫" : at < 15 ? "资深渔夫" : at < TOP ? "渔夫大师" : "渔夫传奇",
  exp: at < TOP ? Math.round(4 * at ** 1.5) * 10 : 0,
  attr: [[LINE, 50 * at], [HOOK, 50 * at], [LUCK, 60 * (at - 1)], [SIZE, 40 * (at - 1)], [EXPERIENCE, 100 * (at - 1)]].filter(([, value]) => value),
  taskList: stepCodes(at),
}));
