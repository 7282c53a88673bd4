import { earnings } from "../hangup/stages";
import { leaders, recommended } from "./leaders";

const [DIAMOND, FINE_TICKET, DUST, SCROLL] = [[1, 1], [3, 30000102], [3, 34100001], [8, 80000101]] as const;
const TREASURE_BOX = 34100031;
const LARGE_SCROLL = 80000102;
/** What is cut into treasures: each boss guards some. */
const SEALS = [[34100014], [34100015], [34100016, 34100012], [34100011, 34100013]];
const PLACES = ["谷口", "乱石滩", "吊桥", "瀑布", "风洞", "晶矿", "断崖", "古栈道", "巨兽巢穴", "谷心"];

export default Array.from({ length: 20 }, (_, i) => {
  const id = i + 1;
  const stage = 24 + 2 * id;
  const [[type, code, gold]] = earnings(stage);
  const isBoss = id % 5 === 0;
  return {
    id, name: PLACES[Math.floor(i / 2)], fightCapacity: recommended(stage), creep: leaders(stage, isBoss),
    rewards: [
      [type, code, 10 * Math.round(gold / 50)], [...DUST, 2 * stage], [...SCROLL, Math.round(stage / 12)],
      ...(isBoss ? [[...DIAMOND, 10], [...FINE_TICKET, 1], ...SEALS[id / 5 - 1]!.map((seal) => [3, seal, 1]), [3, TREASURE_BOX, 1]] : []),
      ...(id % 10 ? [] : [[8, LARGE_SCROLL, 1]]),
    ],
  };
});
