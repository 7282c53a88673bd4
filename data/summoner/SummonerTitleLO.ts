import type { Triple } from "@/config/table";
import { pieceAttr } from "./gear";
import { invitation, MEDAL } from "./items";

const medals = (num: number): Triple[] => [[3, MEDAL, num]];
const invited = (title: number): Triple[] => [[3, invitation(title), 1]];
const [IDLE, SHOP, TOWER, FORTRESS, SEASON] = [10830, 3001, 17000, 2102, 14000];

/** From here on badges move. */
const LIVELY = 7;

/** In the order of their badges. */
const titles = [
  { Name: "遛狗新手", color: 3, costs: medals(1), jumpModule: IDLE, colorType: ["#ffffff", "#c8ffb0"] },
  { Name: "骨头收藏家", color: 3, costs: medals(2), jumpModule: IDLE, colorType: ["#ffffff", "#bfe4ff"] },
  { Name: "院子守护者", color: 3, costs: medals(3), jumpModule: FORTRESS, colorType: ["#ffffff", "#9fd4ff"] },
  { Name: "擂台常客", color: 4, costs: invited(4), jumpModule: SHOP, colorType: ["#ffffff", "#eec2ff"], days: 7 },
  { Name: "训犬学者", color: 4, costs: medals(5), jumpModule: SHOP, colorType: ["#ffffff", "#dfb8ff"] },
  { Name: "火热新星", color: 5, costs: invited(6), jumpModule: SHOP, colorType: ["#fffbe0", "#ffd24d"], days: 15 },
  { Name: "狗群之王", color: 5, costs: medals(8), jumpModule: TOWER, colorType: ["#ffffff", "#ffe08a"] },
  { Name: "赛季冠军", color: 6, costs: [], jumpModule: SEASON, colorType: ["#fffbe0", "#ffc93c"], days: 30 },
  { Name: "驯龙高手", color: 6, costs: medals(12), jumpModule: IDLE, colorType: ["#ffffff", "#ffd0a0"] },
  { Name: "传奇训练师", color: 7, costs: medals(20), jumpModule: IDLE, colorType: ["#ffffff", "#fff0a8"] },
];

export default titles.map(({ days = 0, ...title }, i) => ({
  ...title,
  code: i + 1,
  attr: pieceAttr(0.025, i + 1, 10),
  titleIcon: `title/${i + 1}`,
  titleSpine: i < LIVELY ? "" : `title/live_${i + 1}`,
  limitTime: days ? `${days}天` : "永久",
}));
