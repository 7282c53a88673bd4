// The numbers from which the rows of toys and what the claw machines hold follow.
import type { Attribute, Triple } from "@/config/table";
import { gearAttr } from "../summoner/gear";

export const MAX_STAR = 12;
export const [COIN, GOLD_COIN, COTTON, SCREW] = [33000001, 33000002, 33000003, 33000004];

interface Toy {
  name: string;
  desc: string;
  color: number;
  /** Attack, life and defence in percent of what other gear has of them; others at one star, in hundredths. */
  base: readonly Attribute[];
  /** The species that gets more of it. */
  exType?: number;
  exAttr?: readonly Attribute[];
  exSkill?: number;
  exSkillDesc?: string;
}

const [ATTACK, LIFE, DEFENCE, SPEED] = [1, 2, 3, 4];

const toys: readonly Toy[] = [
  { name: "泰迪熊", desc: "抱着它，谁都不怕。", color: 5, base: [[ATTACK, 120], [LIFE, 110]], exType: 1001, exAttr: [[ATTACK, 40]], exSkill: 13030010, exSkillDesc: "暴击率:5%" },
  { name: "网球", desc: "追了一下午，还想再来一次。", color: 3, base: [[ATTACK, 200], [SPEED, 100]] },
  { name: "小黄鸭", desc: "洗澡时的好伙伴。", color: 4, base: [[LIFE, 150], [DEFENCE, 160]] },
  { name: "悠悠球", desc: "转起来就停不下。", color: 6, base: [[ATTACK, 120], [LIFE, 110]], exType: 1005, exAttr: [[ATTACK, 40], [SPEED, 120]], exSkill: 13030020 },
  { name: "足球", desc: "踢一脚，心情就好。", color: 3, base: [[LIFE, 160], [DEFENCE, 120]] },
  { name: "套娃", desc: "里面还有一个，里面还有一个。", color: 5, base: [[LIFE, 150], [DEFENCE, 160]], exType: 1007, exAttr: [[LIFE, 50]], exSkill: 13030030 },
];

export const allToys = toys.map((toy, i) => ({ ...toy, subType: i + 1, code: (star: number): number => 60000000 + (i + 1) * 100 + star }));

/** A star counts as eight levels of other gear; the finest toys give all that such gear does. */
const [SHARE, STAR_LEVELS] = [0.15, 8];
const WORTH: Readonly<Record<number, number>> = { 3: 0.4, 4: 0.6, 5: 0.8, 6: 1 };

export function grown({ color }: Pick<Toy, "color">, attrs: readonly Attribute[] = [], star: number): Attribute[] {
  const gear = new Map(gearAttr(SHARE * WORTH[color]!, STAR_LEVELS * star));
  return attrs.map(([type, value]) => [type, Math.round(gear.has(type) ? (gear.get(type)! * value) / 100 : value * (1 + 0.3 * (star - 1)))]);
}

// Transforming: those that are red, once they have all their stars

export const [STAGES, STAGE_LEVELS] = [5, 10];
export const transformed = allToys.filter(({ color }) => color === 6).map((toy) => ({ ...toy, full: toy.code(MAX_STAR) }));

/** The last level adds half of what the toy gives anyway. */
export const levelAttr = (toy: Toy, level: number): Attribute[] =>
  grown(toy, toy.base, MAX_STAR).map(([type, value]) => [type, Math.round((value * level) / STAGES / STAGE_LEVELS / 2)]);

const [CRIT, HURT] = [11, 16];
export const stageAttr = (stage: number): Attribute[] => [[CRIT, 100 * stage], [HURT, 80 * stage]];

/** What the stages consume: toys of a colour and a star, and how many. */
export const materials = [[3, 1, 2], [3, 2, 2], [4, 1, 2], [4, 2, 3], [5, 1, 1]] as const;

const codes = (colour: number): number[] => allToys.filter(({ color }) => color === colour).map(({ code }) => code(1));

/** Toys by their colour as the preview shows them, with the chance of the colour in a single grab of each machine, in thousandths of a percent. */
export const groups = [
  { code: 1, toys: codes(6), chances: [0, 1468] },
  { code: 2, toys: codes(5), chances: [60, 13536] },
  { code: 3, toys: codes(4), chances: [2950, 0] },
  { code: 4, toys: codes(3), chances: [11990, 0] },
] as const;

/** What else comes, each as likely: so many from each machine. */
export const fillings = [[COTTON, 2, 6], [SCREW, 1, 3], [30000001, 10, 60]] as const;

export const prizes = ([0, 1] as const).flatMap((machine) => {
  const left = 100000 - groups.reduce((sum, { chances }) => sum + chances[machine], 0);
  return [
    ...groups.flatMap(({ toys: own, chances }) => own.map((code) => ({ prize: [9, code, 1] as Triple, weight: (chances[machine] / own.length) * 3 }))),
    ...fillings.map(([code, ...nums]) => ({ prize: [3, code, nums[machine]!] as Triple, weight: left })),
  ].filter(({ weight }) => weight).map((entry) => ({ ...entry, machine: machine + 1 }));
});
