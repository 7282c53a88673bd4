import { AbyssMazeGridType_AbyssMaze_Enum as Kind } from "@/proxy/proto/AbyssMazeProto";
import { earnings } from "../hangup/stages";

const [gold, bones] = earnings(20);
const [DIAMOND, FINE_FOOD, FINE_TICKET] = [[1, 1], [3, 30000002], [3, 30000102]] as const;
const KEY = 6;

const events = [
  { type: Kind.Enemy, name: "迷宫守卫", icon: "enemy", desc: "击败守卫，才能走向它身后的格子。", rewards: [gold, [...FINE_FOOD, 15]] },
  { type: Kind.Boss, name: "守门首领", icon: "boss", desc: "击败首领，通往下一层的大门就会打开。", rewards: [[...DIAMOND, 20], [...FINE_TICKET, 1], gold] },
  { type: Kind.Mine, name: "地雷", icon: "trap", desc: "每名狗将损失15%的生命。", life: -15 },
  { type: Kind.Find, name: "金币袋", icon: "gold", desc: "装满金币的袋子。", rewards: [gold] },
  { type: Kind.Find, name: "狗粮", icon: "food", desc: "前人留下的口粮。", rewards: [bones, [...FINE_FOOD, 20]] },
  { type: Kind.Prop, name: "钥匙", icon: "key", desc: "可以打开本层的宝箱。" },
  { type: Kind.Offer, name: "上锁的宝箱", icon: "chest", desc: "用一把钥匙打开它。", needs: KEY, rewards: [[...DIAMOND, 15], [...FINE_TICKET, 1]] },
  { type: Kind.Offer, name: "治愈之泉", icon: "heal", desc: "每名存活的狗将恢复40%的生命，只能使用一次。", life: 40 },
  { type: Kind.Offer, name: "古老祭坛", icon: "altar", desc: "每名狗将献出20%的生命，换取祭坛上的宝物。", life: -20, rewards: [[...FINE_TICKET, 1]] },
  { type: Kind.Offer, name: "流浪商人", icon: "shop", desc: "狗粮特价，仅此一次。", costs: [[...DIAMOND, 40]], rewards: [[...FINE_FOOD, 200]] },
];

export default events.map(({ icon, ...event }, i) => ({ id: i + 1, ...event, icon: `maze/${icon}` }));
