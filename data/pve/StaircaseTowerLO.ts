import { earnings } from "../hangup/stages";
import { creepCells, leaders, recommended } from "./leaders";

const [DIAMOND, FINE_FOOD, FINE_TICKET, EQUIP_STONE] = [[1, 1], [3, 30000002], [3, 30000102], [3, 32000001]] as const;

export default Array.from({ length: 60 }, (_, i) => {
  const id = i + 1;
  const stage = 15 + 1.5 * id;
  const [gold, bones] = earnings(Math.floor(stage));
  const isMilestone = id % 5 === 0;
  return {
    id, name: "杀戮都市", fightCapacity: recommended(stage), creep: creepCells(leaders(stage, isMilestone)),
    passReward: [[...EQUIP_STONE, 50], [...FINE_FOOD, 10 + 2 * id], gold, bones],
    achieveReward: isMilestone ? [[...DIAMOND, 20 * id], [...FINE_TICKET, 5]] : [],
    everyReward: [[...DIAMOND, 50], gold],
  };
});
