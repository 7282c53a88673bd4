// The numbers from which the rows of vehicles follow. Together they give as much as one piece of gear of each hero.
import type { Triple } from "@/config/table";
import { gearAttr } from "../summoner/gear";

export const [OIL, WHEEL] = [35000001, 35000002];
/** A box of any shards of a quality. */
export const box = (color: number): number => 35000010 + color;

export const LEVELS = 20;
/** Steps of a level. */
export const timesOf = (level: number): number => (level ? 10 : 5);
export const [MAX_REFINE, MAX_STAR] = [20, 10];
/** The stars at which each place for a skill is filled, and its skill is replaced by a better one; the level that opens it. */
export const PLACES = [
  { stars: [0, 5], level: 1 },
  { stars: [2, 8], level: 5 },
  { stars: [4, 10], level: 10 },
] as const;
export const skillOf = (vehicle: number, place: number, level: number): number => 13060000 + 100 * vehicle + 10 * place + level;
/** As many shards make a vehicle. */
export const NEEDED = 30;

/** Attributes of a part of the way. */
export const grown = (share: number, way: number): [type: number, value: number][] => gearAttr(share, 1 + 99 * way);

const vehicles = [
  { name: "红色小赛车", desc: "油门一踩，尾巴都追不上。", color: 3 },
  { name: "棉花云", desc: "软绵绵的，坐上去就想打个盹。", color: 4 },
  { name: "骨头火箭", desc: "目标：月亮上的大骨头！", color: 5 },
  { name: "泡泡浴缸", desc: "边洗澡边赶路，一点也不耽误。", color: 4 },
  { name: "腊肠巴士", desc: "身子长，座位多，跑得稳。", color: 5 },
  { name: "神秘飞碟", desc: "没人知道它从哪儿来，但它认得回家的路。", color: 6 },
];

export const allVehicles = vehicles.map((vehicle, i) => ({ ...vehicle, index: i + 1, code: 190000001 + 10000 * (i + 1), chip: 35000101 + i }));

export const chips = (chip: number, num: number): Triple[] => [[3, chip, num]];
