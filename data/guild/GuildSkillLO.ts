import { guildSkillCode } from "@/rules/guild";

/** Attributes of heroes: rates, in hundredths of a percent, from 11 on. */
const [ATK, LIFE, DEFENCE, CRIT, CRIT_HURT, TOUGH, HIT, MISS, HURT, FREE_HURT] = [1, 2, 3, 11, 12, 13, 14, 15, 16, 17];
const DEVOTE = 4;
const PROFESSIONS = [1, 2, 3, 4, 5, 6];

interface Skill {
  name: string;
  icon: string;
  attr: [type: number, aLevel: number][];
  max: number;
  /** Each level costs as much, times its number or `least`. */
  price: number;
  least?: number;
  /** Skills that come first, with their levels: all of them, and one of the others. */
  after?: [type: number, level: number][];
  afterOne?: [type: number, level: number][];
}

/** It costs no less than what it waits for: its red dot counts what can be paid for, and there has to be something to learn. */
const junior = (name: string, icon: string, attr: Skill["attr"], after?: Skill["after"]): Skill => ({
  name, icon, attr, after, max: 10, price: 50, least: after?.[0]![1],
});
const senior = (name: string, icon: string, attr: Skill["attr"], conditions: Pick<Skill, "after" | "afterOne">): Skill => ({
  name, icon, attr, ...conditions, max: 5, price: 400,
});

const SKILLS = [
  junior("磨牙", "ball", [[ATK, 2000]]),
  junior("饱餐", "meal", [[LIFE, 12000]]),
  junior("厚毛", "shield", [[DEFENCE, 1000]]),
  junior("犬齿", "axe", [[ATK, 3000]], [[1, 3]]),
  junior("强壮", "bone", [[LIFE, 18000]], [[2, 3]]),
  junior("硬骨", "wall", [[DEFENCE, 1500]], [[3, 3]]),
  junior("嗅觉", "eye", [[HIT, 20]], [[4, 3]]),
  junior("警觉", "bell", [[MISS, 20]], [[6, 3]]),
  senior("撕咬", "fang", [[CRIT, 60]], { after: [[4, 5]] }),
  senior("坚韧", "hammer", [[TOUGH, 60]], { after: [[6, 5]] }),
  senior("狂吠", "howl", [[ATK, 10000]], { afterOne: [[7, 5], [8, 5]] }),
  senior("不倒", "heart", [[LIFE, 60000]], { after: [[5, 5]] }),
  senior("致命", "rage", [[CRIT_HURT, 120]], { after: [[9, 2]] }),
  senior("猎手", "bow", [[HURT, 60]], { after: [[11, 2]], afterOne: [[9, 3], [13, 1]] }),
  senior("守护", "kennel", [[FREE_HURT, 60]], { after: [[12, 2], [10, 2]] }),
];

export default PROFESSIONS.flatMap((professionType) =>
  SKILLS.flatMap(({ name, icon, attr, max, price, least = 1, after = [], afterOne = [] }, place) =>
    Array.from({ length: max }, (_, i) => ({
      id: guildSkillCode(professionType, place + 1) + i + 1,
      type: place + 1, level: i + 1, professionType, name, icon,
      // Only the first level waits for others.
      condition: !i && after.length ? after : "",
      condition2: !i && afterOne.length ? afterOne : "",
      costs: [[1, DEVOTE, price * Math.max(i + 1, least)]],
      attrAdd: attr.map(([type, value]) => [type, value * (i + 1)]),
    })),
  ),
);
