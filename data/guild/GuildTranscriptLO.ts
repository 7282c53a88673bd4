import { creepCode } from "../hangup/enemies";
import { share } from "../hangup/stages";

/** Who never heals, so that all damage lasts. */
const BOSSES = [2201, 2202, 2204, 2205, 2207, 2208, 2209, 2210, 2211, 2212];
const NAMES = ["狼王", "南瓜怪", "熔岩巨兽", "狮王", "虚空魔龙", "沙漠法老", "姜饼巨人", "鲨鱼船长", "雷霆雄鹰", "机甲霸王"];
const [GUILD, DEVOTE] = [4002, 4];

const challengeRewards = share(GUILD, 2, { times: 2, goods: [1, DEVOTE, 0.2] });

/** The first ones fall to a few friends in a day, the last one holds out against a large guild for weeks. */
export default BOSSES.map((avatar, i) => ({
  id: i + 1,
  name: NAMES[i],
  creep1: [creepCode(avatar), 16 + 4 * i, Math.round(300 * 1.33 ** i), 1.6, 1],
  fightCapacity: Math.round(9000 * 1.36 ** i),
  challengeRewards,
  killRewards: [[1, DEVOTE, 100 + 20 * i]],
  nextId: (i + 1) % BOSSES.length && i + 2,
}));
