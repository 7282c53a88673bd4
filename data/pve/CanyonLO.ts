import { earnings } from "../hangup/stages";
import { leaders, recommended } from "./leaders";

const [DIAMOND, FINE_FOOD, FINE_TICKET] = [[1, 1], [3, 30000002], [3, 30000102]] as const;
const PLACES = ["谷口", "乱石滩", "吊桥", "瀑布", "风洞", "晶矿", "断崖", "古栈道", "巨兽巢穴", "谷心"];

export default Array.from({ length: 20 }, (_, i) => {
  const id = i + 1;
  const stage = 24 + 2 * id;
  const [gold, bones] = earnings(stage);
  const isBoss = id % 5 === 0;
  return {
    id, name: PLACES[Math.floor(i / 2)], fightCapacity: recommended(stage), creep: leaders(stage, isBoss),
    rewards: [gold, bones, [...FINE_FOOD, stage], ...(isBoss ? [[...DIAMOND, 10], [...FINE_TICKET, 1]] : [])],
  };
});
