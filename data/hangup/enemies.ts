/** An enemy's plain attack and its anger skill, by their places among the creeps' skills; none for who does no harm. */
type Skills = [plain: number, anger?: number] | [];
interface Enemy {
  avatar: number;
  name: string;
  model: string;
  size: number;
  color: number;
  skills: Skills;
}

/** The attacks of the creep of a place; those who come in crowds have attacks of their own from place 10 on. */
const plain = (place: number): number => 12020010 + place * 10;
const anger = (place: number): number => 12020011 + place * 10;

const group = (first: number, size: number, color: number, list: [name: string, model: string, ...skills: Skills][]): Enemy[] =>
  list.map(([name, model, ...skills], i) => ({ avatar: first + i, name, model, size, color, skills }));

/** Bursts when it's beaten. */
export const CHEST = 2301;

/** What counts here, heroes and creeps alike are numbered by. */
export const enemies: Enemy[] = [
  ...group(2001, 62, 3, [
    ["黑店猫", "2001", 0, 0], ["狡猾狐狸", "2002", 1, 1], ["莽撞野猪", "2003", 2, 2], ["沼泽蛙师", "2004", 3, 3], ["拳王老虎", "2005", 4, 4],
    ["懒懒熊猫", "2006", 5, 5], ["大力食人魔", "2007", 6, 6], ["喷火飞龙", "2008", 7, 7], ["浣熊大盗", "2009", 0, 1], ["萝卜枪兵", "2010", 2, 4],
    ["乌鸦射手", "2011", 1, 0], ["伐木巨熊", "2012", 6, 2],
  ]),
  ...group(2101, 62, 2, [
    ["小老鼠", "XG_01", 10], ["仓鼠", "XG_02", 11], ["松鼠", "XG_03", 11], ["刺猬", "XG_04", 10], ["企鹅", "XG_05", 10], ["小火苗", "XG_06", 11],
    ["耳廓狐", "XG_07", 10], ["软糖熊", "XG_08", 11], ["河豚兵", "XG_09", 10], ["云朵羊", "XG_10", 11], ["巡逻机器人", "XG_11", 10], ["虚空小鬼", "XG_12", 11],
  ]),
  ...group(2201, 78, 4, [
    ["狼王", "2201", 2, 2], ["南瓜怪", "2202", 3, 3], ["雪怪", "2203", 6, 5], ["熔岩巨兽", "2204", 7, 7], ["狮王", "2205", 4, 4], ["森林之灵", "2206", 5, 5],
    ["虚空魔龙", "2207", 7, 7], ["沙漠法老", "2208", 3, 3], ["姜饼巨人", "2209", 6, 6], ["鲨鱼船长", "2210", 2, 2], ["雷霆雄鹰", "2211", 7, 1], ["机甲霸王", "2212", 4, 6],
    ["年兽", "2213", 6, 7],
  ]),
  ...group(2221, 78, 4, [
    ["雪狼王", "2221", 2, 5], ["幽灵南瓜", "2222", 3, 1], ["极光雪怪", "2223", 6, 6], ["水晶巨兽", "2224", 7, 4], ["黑狮王", "2225", 4, 0], ["樱花之灵", "2226", 5, 3],
    ["银河魔龙", "2227", 7, 1], ["星夜法老", "2228", 3, 7], ["巧克力巨人", "2229", 6, 2], ["幽灵船长", "2230", 2, 3], ["烈焰雄鹰", "2231", 7, 7], ["黄金机甲", "2232", 4, 4],
  ]),
  ...group(CHEST, 62, 3, [["百宝箱", "chest_1"]]),
];

export const heroCode = (avatar: number): number => 41002000 + avatar;
export const creepCode = (avatar: number): number => 9000000 + avatar;
export const skillsOf = ({ skills: [first, second] }: Enemy): [number, number] => [first === undefined ? 0 : plain(first), second === undefined ? 0 : anger(second)];

const places: [small: number, leader: number, boss: number][] = [
  [2101, 2001, 2201], [2102, 2009, 2205], [2103, 2003, 2202], [2104, 2011, 2206], [2105, 2012, 2203], [2106, 2008, 2204],
  [2107, 2002, 2208], [2108, 2010, 2209], [2109, 2004, 2210], [2110, 2006, 2211], [2111, 2005, 2212], [2112, 2007, 2207],
];

/** Who awaits the player in a chapter: a kind that comes in crowds, their leader, and the boss, every other time another one. */
export function castOf(chapter: number): [small: number, leader: number, boss: number] {
  const [small, leader, boss] = places[(chapter - 1) % places.length]!;
  return [small, leader, Math.ceil(chapter / places.length) % 2 ? boss : boss + 20];
}
