import { earnings, share } from "../hangup/stages";
import { creepColumns, leaders, recommended } from "../pve/leaders";

const TOWER = 1301;
const TOWERS = ["星光塔", "月光塔", "日光塔", "云端塔", "极光塔", "银河塔"];
const FLOORS = 10;
/** About a floor a day. */
const passed = share(TOWER, 1);
const box = share(TOWER, 0.7, { times: 1 / FLOORS });

export default TOWERS.flatMap((towerName, tower) =>
  Array.from({ length: FLOORS }, (_, i) => {
    const id = FLOORS * tower + i + 1;
    const isTop = i === FLOORS - 1;
    const stage = 15 + 1.5 * id;
    const [gold, bones] = earnings(Math.floor(stage));
    return {
      id, towerName, background: `background/chapter_${((4 * tower + 1) % 12) + 1}`, name: `第${id}层`, fightCapacity: recommended(stage),
      passReward: [...passed, gold, bones], achievementReward: isTop ? box : [], ...creepColumns(leaders(stage, isTop)),
    };
  }),
);
