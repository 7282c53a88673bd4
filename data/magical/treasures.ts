// The numbers from which the rows of magical treasures follow.
import type { Attribute, Triple } from "@/config/table";
import { gearAttr } from "../summoner/gear";

const DUST = 34100001;
export const [LEVELS, STARS, POSITIONS] = [30, 5, 4];

/** What goes into the level counts most, then the stars. */
const [LEVEL_SHARE, STAR_SHARE, REFORM_SHARE] = [0.07, 0.03, 0.04];
/** A level counts as three of other gear. */
const gearLevel = (level: number): number => 3 * level;
export const expOf = (level: number): number =>
  level < LEVELS ? [1, 2, 3].reduce((sum, step) => sum + 10 * (gearLevel(level) + step), 0) : 0;

/** Attack, life and defence, as many times as much as others have of them. */
type Focus = readonly [attack: number, life: number, defence: number];
const EVEN: Focus = [1, 1, 1];
const SHARP: Focus = [1.6, 0.6, 1];
const HARDY: Focus = [0.4, 1.4, 1];
const FIRM: Focus = [1, 0.8, 2];
/** `food`: what is gained by feeding another one with it; the best are too good for that. */
const PURPLE = { color: 4, worth: 0.6, entries: [1, 1, 2], food: 300 };
const ORANGE = { color: 5, worth: 0.8, entries: [2, 2, 3], food: 800 };
const RED = { color: 6, worth: 1, entries: [2, 2, 4], food: 0 };

const treasures = [
  { name: "神灯", desc: "擦一擦，愿望就会冒烟。", focus: EVEN, ...RED },
  { name: "水晶球", desc: "看得见明天的晚饭。", focus: SHARP, ...RED },
  { name: "蓝眼护符", desc: "盯着它的坏家伙，都会先眨眼。", focus: FIRM, ...ORANGE },
  { name: "时光沙漏", desc: "把散步的时间再倒回来一次。", focus: HARDY, ...RED },
  { name: "召唤铃", desc: "叮的一声，所有狗狗都竖起耳朵。", focus: SHARP, ...PURPLE },
  { name: "寻宝罗盘", desc: "永远指向埋骨头的地方。", focus: SHARP, ...ORANGE },
  { name: "冠军奖杯", desc: "飞盘大赛的荣耀，闪闪发光。", focus: FIRM, ...RED },
  { name: "菩提珠串", desc: "数到一百零八，就不会再追尾巴了。", focus: HARDY, ...PURPLE },
];
export const allTreasures = treasures.map((treasure, i) => ({ ...treasure, index: i + 1, code: 80000001 + i }));
export const redTreasures = allTreasures.filter(({ color }) => color === RED.color);

/** Food for the others, of qualities that no section of a reform asks for. */
export const scrolls = [
  { code: 80000101, name: "启灵卷轴", desc: "为神器注入100点经验。", color: 3, exp: 100 },
  { code: 80000102, name: "高级启灵卷轴", desc: "为神器注入1000点经验。", color: 4, exp: 1000 },
];

const scaled = (share: number, level: number, focus: Focus): Attribute[] =>
  gearAttr(share, level).map(([type, value], i) => [type, Math.round(value * focus[i]!)]);
export const levelAttr = (level: number, { worth, focus }: (typeof allTreasures)[number]): Attribute[] =>
  scaled(LEVEL_SHARE * worth, gearLevel(level), focus);

/** What a position's stars bring: attack twice, life, defence. */
const [full] = [gearAttr(STAR_SHARE, 60)];
export const starAttr = (position: number, star: number): Attribute => {
  const [type, value] = full[(position - 1) % full.length]!;
  return [type, Math.round((value * star) / STARS / (type === full[0]![0] ? 2 : 1))];
};
export const copiesOf = (star: number): number => (star ? Math.ceil(star / 3) : 0);

// Entries

const [SPEED, CRIT, CRIT_HURT, TOUGH, HIT, MISS, HURT, FREE_HURT, CURE] = [4, 11, 12, 13, 14, 15, 16, 17, 25];
export const skillOf = (kind: number, level: number): number => 13030000 + 100 * kind + level;
/** What a skill reaches by the stars of its entry, and then by reforming. */
export const SKILL_LEVELS = STARS + 4;
const reformed = (star: number): number => STARS + 1 + Math.ceil(star / 2);

interface Entry {
  id: number;
  pool: number;
  /** In hundredths of a percent, before the first star. */
  attr?: Attribute;
  skill?: (level: number) => number;
}
const entry = (pool: number, attrs: readonly Attribute[]): Entry[] => attrs.map((attr, i) => ({ id: 100 * pool + i + 1, pool, attr }));
export const entries: readonly Entry[] = [
  ...entry(1, [[SPEED, 1000], [CRIT, 100], [TOUGH, 100], [HIT, 100], [MISS, 80]]),
  ...entry(2, [[SPEED, 2000], [CRIT, 200], [CRIT_HURT, 400], [TOUGH, 200], [HURT, 150], [FREE_HURT, 150], [CURE, 300]]),
  ...[1, 2, 3].map((kind) => ({ id: 210 + kind, pool: 2, skill: (level: number) => skillOf(kind, level) })),
];
export const grown = ([type, value]: Attribute, star: number): Attribute => [type, value * (1 + star)];

// Reforming: a star after every fifth section, a section every other level

export const [SECTION_LEVELS, STAR_SECTIONS] = [2, 5];
export const SECTIONS = STARS * STAR_SECTIONS;
export const reformAttr = (level: number, { focus }: (typeof allTreasures)[number]): Attribute[] =>
  scaled((REFORM_SHARE * level) / SECTIONS / SECTION_LEVELS, 90, focus);
export const dust = (num: number): Triple[] => [[3, DUST, num]];
export const reformSkills = entries.flatMap(({ id: code, skill }) =>
  skill ? Array.from({ length: STARS }, (_, i) => ({ code, id: i + 1, skill: skill(reformed(i + 1)) })) : [],
);
