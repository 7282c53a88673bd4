// The waters and what lives in them.
import type { Triple } from "@/config/table";
import { gearAttr } from "../summoner/gear";

export const SHELL = 21;
export const shells = (num: number): Triple => [1, SHELL, Math.round(num)];

/** Kinds of fish: how long they are, how many of them the largest tank holds, and what part of its worth they are; `sign` is one that stands for all. */
export const kinds = {
  big: { type: 1, name: "大型鱼", sign: 303, size: [70, 160], slots: 2, part: 0.3, focus: [0.7, 1.5, 0.8] },
  middle: { type: 2, name: "中型鱼", sign: 102, size: [24, 60], slots: 3, part: 0.3, focus: [1.5, 0.7, 0.8] },
  small: { type: 3, name: "小型鱼", sign: 302, size: [6, 20], slots: 4, part: 0.2, focus: [1, 1, 1] },
  creature: { type: 4, name: "水中生物", sign: 301, size: [10, 45], slots: 3, part: 0.2, focus: [0.8, 0.8, 1.4] },
} as const;

/** What a fish brings that is white, green, blue, purple, orange, red or legendary. */
const PRICES = [2, 4, 7, 12, 22, 45, 120];
const EXP = [6, 8, 11, 15, 22, 35, 80];
const WORTH = [0.25, 0.33, 0.42, 0.54, 0.68, 0.83, 1];
/** Levels of the fisher after the ground's own at which they begin to bite. */
const LOCKS = [0, 0, 0, 1, 2, 3, 4];

/** What the bonus of the largest tank makes of its fish. */
export const TOP_BONUS = 0.36;
/** With the best fish the largest tank is worth as much to a hero as the trainer's titles and skins are. */
const fullTank = gearAttr(0.05, 100).map(([type, value]) => [type, value / (1 + TOP_BONUS)] as const);

type Fish = [name: string, kind: keyof typeof kinds, color: number, desc: string];

export const grounds: readonly { name: string; unlockLevel: number; fish: readonly Fish[] }[] = [
  {
    name: "骨头溪",
    unlockLevel: 0,
    fish: [
      ["溪石鲫", "small", 1, "躲在石头缝里，尾巴总忘了藏。"],
      ["柳叶鲤", "middle", 2, "身上的花纹像一片片柳叶。"],
      ["大钳龙虾", "creature", 3, "见谁都想握个手。"],
      ["紫霞泥鳅", "small", 4, "滑得连自己都抓不住自己。"],
      ["火尾大鲤", "big", 5, "尾巴一甩，溪水都热了几分。"],
      ["金骨鱼王", "middle", 7, "传说它的骨头比肉骨头还香。"],
    ],
  },
  {
    name: "月牙湖",
    unlockLevel: 5,
    fish: [
      ["银鳞鲢", "middle", 1, "满身鳞片映着月光。"],
      ["荷叶龟", "creature", 2, "背着一片荷叶慢慢散步。"],
      ["蓝月灯鱼", "small", 3, "天一黑就给同伴照路。"],
      ["星夜鲶鱼", "big", 4, "胡须上挂着几颗星星。"],
      ["红月鲈", "middle", 6, "只在月亮变红的晚上吃东西。"],
      ["月光龙鱼", "big", 7, "湖底的月亮其实是它的影子。"],
    ],
  },
  {
    name: "珊瑚湾",
    unlockLevel: 10,
    fish: [
      ["沙滩小蟹", "creature", 1, "横着走，是因为直走太挤。"],
      ["海草小丑鱼", "small", 2, "爱讲笑话，就是没人听得见。"],
      ["蓝鳍金枪鱼", "big", 3, "游起来像一支蓝色的箭。"],
      ["橙灯章鱼", "creature", 5, "八只手，八个主意。"],
      ["赤珊瑚鱼", "small", 6, "一动不动时，就是一枝珊瑚。"],
      ["黄金水母", "creature", 7, "飘过的地方，沙子都闪着金光。"],
    ],
  },
  {
    name: "极光冰海",
    unlockLevel: 15,
    fish: [
      ["冰川鳕", "big", 2, "穿着一身不会化的冰。"],
      ["霜蓝比目鱼", "middle", 3, "两只眼睛都看着天上的极光。"],
      ["紫晶乌贼", "creature", 4, "它的墨汁能写出会发光的字。"],
      ["落日鲑", "middle", 5, "把最后一缕阳光带回了家。"],
      ["熔心鲨", "big", 6, "冰海里唯一怕热的是它自己。"],
      ["极光飞鱼", "small", 7, "跃出水面的那一刻，天也亮了。"],
    ],
  },
];

export const codeOf = (ground: number, place: number): number => 100 * (ground + 1) + place + 1;

/** A single point. */
const LEAST = 100;

/** What one fish gives, from its poorest to its best. */
function attrRage(kind: keyof typeof kinds, color: number): [type: number, least: number, most: number][] {
  const { part, slots, focus } = kinds[kind];
  const best = (WORTH[color - 1]! * part) / slots;
  return fullTank.map(([type, value], i) => {
    const most = Math.max(value * best * focus[i]!, LEAST);
    return [type, Math.round(Math.max(most * 0.8, LEAST)), Math.round(most)];
  });
}

export const fishes = grounds.flatMap(({ unlockLevel, fish }, ground) =>
  fish.map(([name, kind, color, desc1], place) => {
    const code = codeOf(ground, place);
    const { type, name: typeName, size } = kinds[kind];
    const growth = 1 + 0.1 * color;
    return {
      code, name, type, typeName, model: `fish_${code}`, icon: `fish/${code}`, color, desc1,
      sizeRage: size.map((length) => Math.round(length * growth)),
      basePrice: [shells(PRICES[color - 1]! * (1 + 0.25 * ground))],
      fishExp: Math.round(EXP[color - 1]! * (1 + 0.2 * ground)),
      attrRage: attrRage(kind, color),
      lockLevel: unlockLevel + LOCKS[color - 1]!,
    };
  }),
);

/** Attributes of the fisher, in ten-thousandths. */
export const [LINE, HOOK, LUCK, SIZE, EXPERIENCE, VIGOUR, THRIFT, BREEDER] = [501, 502, 503, 504, 505, 506, 507, 520];

export const level = (from: number, to: number): number[] => Array.from({ length: to - from + 1 }, (_, i) => from + i);
