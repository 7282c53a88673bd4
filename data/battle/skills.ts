// All skills: what they are called, what they do and to whom. Their rows, and those of their effects and buffs, follow from this.
import {
  BattleNumberSource_Battle_Enum as Source, EAttrType_Battle_Enum as Attr, EBuffGainType_Battle_Enum as Gain, EBuffType_Battle_Enum as Buff,
  EConditionType_Battle_Enum as When, EHurtTargetType_Battle_Enum as Who, ESkillType_Battle_Enum as Kind, ETargetType_Battle_Enum as Side,
} from "@/proxy/proto/BattleProto";
import { allSpecies } from "../hero/species";
import { SKILL_LEVELS, skillOf } from "../magical/treasures";
import { LEVELS, suitSkill } from "../rune/runes";
import { skillOf as vehicleSkill } from "../vehicle/vehicles";

interface BuffOf {
  type: Buff;
  /** In percent, or anger. */
  strength?: number;
  /** Turns of its bearer; to the end of the battle without. */
  turns?: number;
  /** In percent; it always sticks without. */
  chance?: number;
  /** How many of it one can bear. */
  stacks?: number;
}

interface Effect {
  type: Kind;
  targetType: Side;
  hurtTarget: Who | -1;
  hurtTargetNum?: number;
  numericalSource?: Source;
  coefficient?: number;
  buffs?: BuffOf[];
}

interface Skill {
  name: string;
  iconName: string;
  desc: string;
  /** 1: plain attack, 2: costs anger; a passive one has neither. */
  action?: 1 | 2;
  killRecover?: number;
  /** What it gives to begin with: attributes in percent. */
  attr?: [Attr, number][];
  tiggerCondition?: [When, ...number[]][];
  effects?: Effect[];
}

/** Takes the number that holds, before the skill's awakening or after it. */
type By = (first: number, awakened?: number) => number;
type SkillBy = (by: By) => Skill;

const whom = (targetType: Side, hurtTarget: Who | -1, hurtTargetNum = 1) => ({ targetType, hurtTarget, hurtTargetNum });
const first = whom(Side.Enemy, Who.Front);
const last = whom(Side.Enemy, Who.Back);
const weakest = whom(Side.Enemy, Who.LowestLife);
const strongest = whom(Side.Enemy, Who.HighestAtk);
const angriest = whom(Side.Enemy, Who.HighestAnger);
const any = (count = 1) => whom(Side.Enemy, Who.Random, count);
const frontRow = whom(Side.Enemy, Who.FrontRow, 9);
const backRow = whom(Side.Enemy, Who.BackRow, 9);
const enemies = whom(Side.Enemy, -1);
const friends = whom(Side.Friend, -1);
const mostHurt = whom(Side.Friend, Who.LowestLifeRate, 2);
const self = whom(Side.Self, -1);
type Whom = typeof self;

const hit = (percent: number, at: Whom, ...buffs: BuffOf[]): Effect =>
  ({ type: Kind.Damage, ...at, numericalSource: Source.Atk, coefficient: percent * 10, buffs });
const heal = (percent: number, at: Whom, ...buffs: BuffOf[]): Effect => ({ ...hit(percent, at, ...buffs), type: Kind.Cure });
const give = (at: Whom, ...buffs: BuffOf[]): Effect => ({ type: Kind.Normal, ...at, buffs });

const plain = (name: string, icon: string, at = first): SkillBy => () =>
  ({ name, iconName: `skill/${icon}`, desc: "对单个敌人造成100%攻击的伤害。", action: 1, effects: [hit(100, at)] });
const fury = (name: string, icon: string, make: (by: By) => Pick<Skill, "desc" | "effects" | "killRecover">): SkillBy => (by) =>
  ({ name, iconName: `skill/${icon}`, action: 2, ...make(by) });
const passive = (name: string, icon: string, make: (by: By) => Pick<Skill, "desc" | "effects" | "tiggerCondition">): SkillBy => (by) =>
  ({ name, iconName: `skill/${icon}`, ...make(by) });

const GIFTS: Partial<Record<Attr, string>> = {
  [Attr.Atk]: "攻击提高", [Attr.Life]: "生命提高", [Attr.Defence]: "防御提高", [Attr.Speed]: "速度提高", [Attr.CritHurt]: "暴击伤害提高",
  [Attr.Miss]: "闪避提高", [Attr.Crue]: "治疗效果提高", [Attr.CritHurtFree]: "受到的暴击伤害降低",
};
const gift = (name: string, icon: string, type: Attr, percent: number, awakened?: number): SkillBy => (by) => {
  const value = by(percent, awakened);
  return { name, iconName: `skill/${icon}`, desc: `${GIFTS[type]}${value}%。`, attr: [[type, value]] };
};

/** By species: plain attack, anger skill, passives. */
const heroes: Readonly<Record<number, SkillBy[]>> = {
  1001: [
    plain("飞爪", "claw", last),
    fury("烈焰影袭", "fire", (by) => ({
      desc: `对血量最低的敌人造成${by(260, 320)}%攻击的伤害，击败后恢复50点怒气。`, killRecover: 50, effects: [hit(by(260, 320), weakest)],
    })),
    gift("无声脚步", "paw", Attr.Speed, 12, 17),
    gift("致命一咬", "fang", Attr.CritHurt, 20, 28),
    gift("忍者之心", "flame", Attr.Atk, 10, 14),
  ],
  1002: [
    plain("横劈", "axe"),
    fury("暴雪旋风", "snow", (by) => ({
      desc: `对前排敌人造成${by(150, 190)}%攻击的伤害，有30%的几率冰冻一回合。`,
      effects: [hit(by(150, 190), frontRow, { type: Buff.Frozen, turns: 1, chance: 30 })],
    })),
    gift("厚实毛皮", "shield", Attr.Defence, 12, 17),
    passive("越战越勇", "flame", (by) => ({
      desc: `每次行动后攻击提高${by(4, 6)}%，最多叠加五次。`,
      tiggerCondition: [[When.NormalOrAction]], effects: [give(self, { type: Buff.AttackAdd, strength: by(4, 6), stacks: 5 })],
    })),
    passive("拆家本能", "hammer", (by) => ({
      desc: `受到攻击时有25%的几率反击，造成${by(60, 85)}%攻击的伤害。`,
      tiggerCondition: [[When.Damage], [When.PropEffect, 2500]], effects: [hit(by(60, 85), first)],
    })),
  ],
  1003: [
    plain("轻羽箭", "bow", any()),
    fury("穿云三箭", "bow", (by) => ({
      desc: `对三个敌人各造成${by(120, 150)}%攻击的伤害。`, effects: [hit(by(120, 150), any(3))],
    })),
    gift("鹰眼", "eye", Attr.CritHurt, 20, 28),
    gift("风行", "wind", Attr.Speed, 12, 17),
    gift("金色阳光", "sun", Attr.Life, 12, 17),
  ],
  1004: [
    plain("盾击", "shield"),
    fury("铜墙铁壁", "wall", (by) => ({
      desc: `为全体伙伴加上护盾，可抵挡自身${by(12, 16)}%生命的伤害，持续两回合。`,
      effects: [give(friends, { type: Buff.Shield8, strength: by(12, 16), turns: 2 })],
    })),
    gift("坚毅", "heart", Attr.Life, 15, 21),
    gift("厚实盾牌", "shield", Attr.Defence, 15, 21),
    passive("守护伙伴", "paw", (by) => ({
      desc: `全体伙伴受到的伤害降低${by(6, 8)}%。`,
      tiggerCondition: [[When.BeginBattle]], effects: [give(friends, { type: Buff.FreeHurtAdd, strength: by(6, 8) })],
    })),
  ],
  1005: [
    plain("魔法弹", "wand", any()),
    fury("烟火盛宴", "fireworks", (by) => ({
      desc: `对全体敌人造成${by(110, 135)}%攻击的伤害，有40%的几率灼烧两回合。`,
      effects: [hit(by(110, 135), enemies, { type: Buff.Firing, strength: 25, turns: 2, chance: 40 })],
    })),
    gift("魔力涌动", "star", Attr.Atk, 12, 17),
    gift("障眼法", "hat", Attr.CritHurtFree, 20, 28),
    passive("安可", "fire", (by) => ({
      desc: `每回合开始时恢复${by(10, 14)}点怒气。`,
      tiggerCondition: [[When.RoundNumEach, 1]], effects: [give(self, { type: Buff.AngerAdd, strength: by(10, 14) })],
    })),
  ],
  1006: [
    plain("知识就是力量", "book", any()),
    fury("冰霜公式", "snow", (by) => ({
      desc: `对后排敌人造成${by(150, 185)}%攻击的伤害，并使其攻击降低20%，持续两回合。`,
      effects: [hit(by(150, 185), backRow, { type: Buff.AttackReducce, strength: 20, turns: 2 })],
    })),
    gift("博览群书", "book", Attr.Atk, 10, 14),
    gift("冷静分析", "eye", Attr.CritHurt, 20, 28),
    gift("课堂纪律", "wind", Attr.Speed, 8, 11),
  ],
  1007: [
    plain("爱心拍拍", "heart", any()),
    fury("治愈之吻", "heart", (by) => ({
      desc: `为全体伙伴恢复${by(120, 150)}%攻击的生命。`, effects: [heal(by(120, 150), friends)],
    })),
    passive("公主光环", "crown", (by) => ({
      desc: `全体伙伴受到的治疗提高${by(15, 21)}%。`,
      tiggerCondition: [[When.BeginBattle]], effects: [give(friends, { type: Buff.BeCrueAdd, strength: by(15, 21) })],
    })),
    gift("温柔", "flower", Attr.Crue, 15, 21),
    passive("闪亮登场", "star", (by) => ({
      desc: `开战时获得${by(30, 42)}点怒气。`,
      tiggerCondition: [[When.BeginBattle]], effects: [give(self, { type: Buff.AngerAdd, strength: by(30, 42) })],
    })),
  ],
  1008: [
    plain("扳手敲击", "wrench"),
    fury("紧急维修", "wrench", (by) => ({
      desc: `恢复自己失去生命的${by(50, 65)}%，并加上护盾，可抵挡20%生命的伤害，持续两回合。`,
      effects: [{ ...heal(by(50, 65), self, { type: Buff.Shield5, strength: 20, turns: 2 }), numericalSource: Source.TMLife }],
    })),
    gift("合金护甲", "shield", Attr.Defence, 15, 21),
    gift("备用零件", "gear", Attr.Life, 12, 17),
    passive("机油爪印", "paw", (by) => ({
      desc: `普通攻击后使一名敌人的速度降低${by(15, 21)}%，持续两回合。`,
      tiggerCondition: [[When.NormalSkill]], effects: [give(any(), { type: Buff.SpeedReducce, strength: by(15, 21), turns: 2 })],
    })),
  ],
  1009: [
    plain("三叉戟突刺", "trident"),
    fury("怒涛冲锋", "wave", (by) => ({
      desc: `冲向攻击最高的敌人，造成${by(240, 300)}%攻击的伤害，有50%的几率使其眩晕一回合。`,
      effects: [hit(by(240, 300), strongest, { type: Buff.Benumb, turns: 1, chance: 50 })],
    })),
    passive("统帅", "crown", (by) => ({
      desc: `全体伙伴的攻击提高${by(6, 8)}%。`,
      tiggerCondition: [[When.BeginBattle]], effects: [give(friends, { type: Buff.AttackAdd, strength: by(6, 8) })],
    })),
    gift("身经百战", "shield", Attr.CritHurtFree, 20, 28),
    gift("海浪之力", "wave", Attr.Atk, 12, 17),
  ],
  1010: [
    plain("回旋镖", "boomerang", any()),
    fury("连环回旋", "boomerang", (by) => ({
      desc: `随机攻击敌人四次，每次造成${by(80, 100)}%攻击的伤害。`,
      effects: [1, 2, 3, 4].map(() => ({ ...hit(by(80, 100), any()), type: Kind.ChenXia })),
    })),
    gift("精力旺盛", "wind", Attr.Speed, 12, 17),
    gift("追球狂", "ball", Attr.Atk, 10, 14),
    gift("灵巧闪避", "paw", Attr.Miss, 8, 11),
  ],
  1011: [
    plain("影爪", "claw", last),
    fury("暗夜突袭", "fang", () => ({
      desc: "突袭怒气最高的敌人，造成260%攻击的伤害并使其沉默一回合。",
      effects: [hit(260, angriest, { type: Buff.Silence, turns: 1 })],
    })),
    gift("追风", "wind", Attr.Speed, 15),
    gift("影之锋芒", "flame", Attr.Atk, 14),
    gift("一击必杀", "eye", Attr.CritHurt, 25),
  ],
  1012: [
    plain("星光", "star", any()),
    fury("银河祝福", "heart", () => ({
      desc: "为全体伙伴恢复130%攻击的生命，并驱散负面效果。", effects: [heal(130, friends, { type: Buff.AppointedDisperse })],
    })),
    gift("星之守护", "shield", Attr.Life, 18),
    gift("温暖银毛", "flower", Attr.Crue, 20),
    passive("流星愿望", "fireworks", () => ({
      desc: "开战时获得40点怒气。",
      tiggerCondition: [[When.BeginBattle]], effects: [give(self, { type: Buff.AngerAdd, strength: 40 })],
    })),
  ],
  1013: [
    plain("短腿突刺", "twin"),
    fury("骑士誓约", "shield", (by) => ({
      desc: `对前排敌人造成${by(120, 150)}%攻击的伤害，并使全体伙伴受到的伤害降低${by(20, 25)}%，持续两回合。`,
      effects: [hit(by(120, 150), frontRow), give(friends, { type: Buff.FreeHurtAdd, strength: by(20, 25), turns: 2 })],
    })),
    gift("低重心", "shield", Attr.Defence, 15, 21),
    gift("圆滚滚", "heart", Attr.Life, 15, 21),
    passive("不退半步", "wall", (by) => ({
      desc: `开战时获得护盾，可抵挡${by(15, 21)}%生命的伤害，持续两回合。`,
      tiggerCondition: [[When.BeginBattle]], effects: [give(self, { type: Buff.Shield5, strength: by(15, 21), turns: 2 })],
    })),
  ],
  1014: [
    plain("左直拳", "fist"),
    fury("冠军组合拳", "fist", (by) => ({
      desc: `对前方的敌人连打三拳，每拳造成${by(90, 112)}%攻击的伤害，有20%的几率使其眩晕一回合。`,
      effects: [1, 2, 3].map(() => ({ ...hit(by(90, 112), first, { type: Buff.Benumb, turns: 1, chance: 20 }), type: Kind.ChenXia })),
    })),
    gift("铁下巴", "shield", Attr.CritHurtFree, 20, 28),
    gift("沙袋训练", "flame", Attr.Atk, 10, 14),
    passive("以牙还牙", "fang", (by) => ({
      desc: `受到攻击时有30%的几率反击，造成${by(60, 85)}%攻击的伤害。`,
      tiggerCondition: [[When.Damage], [When.PropEffect, 3000]], effects: [hit(by(60, 85), first)],
    })),
  ],
  1015: [
    plain("高音", "roar", any()),
    fury("安可金曲", "star", (by) => ({
      desc: `为全体伙伴恢复${by(90, 115)}%攻击的生命，并恢复${by(15, 20)}点怒气。`,
      effects: [heal(by(90, 115), friends, { type: Buff.AngerAdd, strength: by(15, 20) })],
    })),
    passive("全场大合唱", "trumpet", (by) => ({
      desc: `全体伙伴的速度提高${by(5, 7)}%。`,
      tiggerCondition: [[When.BeginBattle]], effects: [give(friends, { type: Buff.SpeedAdd, strength: by(5, 7) })],
    })),
    gift("天籁之音", "flower", Attr.Crue, 15, 21),
    gift("巨星气场", "crown", Attr.Life, 12, 17),
  ],
  1016: [
    plain("仔细端详", "eye", weakest),
    fury("真相只有一个", "eye", (by) => ({
      desc: `揭穿攻击最高的敌人，造成${by(250, 310)}%攻击的伤害，并使其防御降低30%，持续两回合。`,
      effects: [hit(by(250, 310), strongest, { type: Buff.DefenceReducce, strength: 30, turns: 2 })],
    })),
    gift("蛛丝马迹", "paw", Attr.CritHurt, 20, 28),
    gift("头号聪明犬", "book", Attr.Atk, 12, 17),
    passive("早有准备", "clock", (by) => ({
      desc: `开战时使攻击最高的敌人沉默一回合，并获得${by(20, 28)}点怒气。`,
      tiggerCondition: [[When.BeginBattle]],
      effects: [give(strongest, { type: Buff.Silence, turns: 1 }), give(self, { type: Buff.AngerAdd, strength: by(20, 28) })],
    })),
  ],
  1017: [
    plain("雪铲", "snow"),
    fury("雪山救援", "heal", (by) => ({
      desc: `为生命最少的两名伙伴恢复${by(220, 275)}%攻击的生命，并加上护盾，可抵挡15%生命的伤害，持续两回合。`,
      effects: [heal(by(220, 275), mostHurt, { type: Buff.Shield5, strength: 15, turns: 2 })],
    })),
    gift("厚厚的毛", "shield", Attr.Defence, 12, 17),
    gift("大块头", "heart", Attr.Life, 15, 21),
    passive("热可可", "meal", (by) => ({
      desc: `每回合开始时为全体伙伴恢复${by(12, 17)}%攻击的生命。`, tiggerCondition: [[When.RoundNumEach, 1]], effects: [heal(by(12, 17), friends)],
    })),
  ],
  1018: [
    plain("飞身一击", "charge", last),
    fury("路见不平", "comet", (by) => ({
      desc: `连斩攻击最高的三个敌人，各造成${by(130, 162)}%攻击的伤害，击败后恢复30点怒气。`, killRecover: 30,
      effects: [hit(by(130, 162), whom(Side.Enemy, Who.HighestAtk, 3))],
    })),
    gift("轻如羽毛", "feather", Attr.Speed, 12, 17),
    gift("以小博大", "fist", Attr.Atk, 12, 17),
    gift("瞬间移动", "wind", Attr.Miss, 8, 11),
  ],
};

/** By creep, in the order of their codes: plain attack and anger skill. */
const creeps: SkillBy[][] = [
  [plain("猫爪", "claw", last), fury("黑店宰客", "claw", () => ({ desc: "对后排敌人造成130%攻击的伤害。", effects: [hit(130, backRow)] }))],
  [
    plain("狐步", "paw", any()),
    fury("狐假虎威", "eye", () => ({
      desc: "使两个敌人的攻击降低30%，持续两回合，并造成110%攻击的伤害。",
      effects: [hit(110, any(2), { type: Buff.AttackReducce, strength: 30, turns: 2 })],
    })),
  ],
  [
    plain("獠牙", "fang"),
    fury("蛮力冲撞", "hammer", () => ({
      desc: "对前方的敌人造成220%攻击的伤害，有40%的几率使其眩晕一回合。",
      effects: [hit(220, first, { type: Buff.Benumb, turns: 1, chance: 40 })],
    })),
  ],
  [
    plain("泥巴球", "wand", any()),
    fury("沼泽毒雾", "flower", () => ({
      desc: "对全体敌人造成60%攻击的伤害，并使其中毒两回合。",
      effects: [hit(60, enemies, { type: Buff.Posioned, strength: 4, turns: 2 })],
    })),
  ],
  [
    plain("直拳", "hammer"),
    fury("连环猛拳", "flame", () => ({
      desc: "随机攻击敌人五次，每次造成55%攻击的伤害。",
      effects: [1, 2, 3, 4, 5].map(() => ({ ...hit(55, any()), type: Kind.ChenXia })),
    })),
  ],
  [
    plain("竹棍", "axe"),
    fury("打个盹儿", "heart", () => ({
      desc: "恢复自己失去生命的15%，并在两回合内受到的伤害降低20%。",
      effects: [{ ...heal(15, self, { type: Buff.FreeHurtAdd, strength: 20, turns: 2 }), numericalSource: Source.TMLife }],
    })),
  ],
  [plain("大棒", "axe"), fury("地动山摇", "wall", () => ({ desc: "对前排敌人造成160%攻击的伤害。", effects: [hit(160, frontRow)] }))],
  [
    plain("火苗", "fire", any()),
    fury("烈焰吐息", "fire", () => ({
      desc: "对全体敌人造成60%攻击的伤害，并灼烧两回合。",
      effects: [hit(60, enemies, { type: Buff.Firing, strength: 15, turns: 2 })],
    })),
  ],
];
const rats: SkillBy[] = [plain("啃一口", "fang"), plain("瓜子弹", "ball", any())];

/** What heroes can do only in a skin. */
const ofSkins: Skill[] = [
  { name: "圣诞快手", iconName: "skill/claw", desc: "穿上圣诞装后，速度提高5%。", attr: [[Attr.Speed, 5]] },
  { name: "南瓜魔法", iconName: "skill/fire", desc: "穿上万圣装后，攻击提高6%。", attr: [[Attr.Atk, 6]] },
  { name: "冰雪祝福", iconName: "skill/heart", desc: "穿上冰雪装后，生命提高8%。", attr: [[Attr.Life, 8]] },
  { name: "太空护盾", iconName: "skill/shield", desc: "穿上太空装后，防御提高10%。", attr: [[Attr.Defence, 10]] },
  { name: "午夜舞步", iconName: "skill/claw", desc: "穿上暗影礼服后，攻击提高8%。", attr: [[Attr.Atk, 8]] },
  { name: "星河加冕", iconName: "skill/heart", desc: "戴上星河王冠后，生命提高10%。", attr: [[Attr.Life, 10]] },
];

/** What toys give the species that they're made for; transforming a toy raises it. */
const ofToys: Skill[][] = [
  [{ name: "暖暖抱抱", iconName: "skill/heart", desc: "暴击率提高5%。", attr: [[Attr.Crit, 5]] }],
  [[6, 15], [8, 20], [10, 25]].map(([attack, hurt]) => ({
    name: "回旋绝技", iconName: "skill/storm", desc: `攻击提高${attack}%，暴击伤害提高${hurt}%。`, attr: [[Attr.Atk, attack!], [Attr.CritHurt, hurt!]],
  })),
  [{ name: "层层守护", iconName: "skill/shield", desc: "受到的伤害降低6%。", attr: [[Attr.FreeHurt, 6]] }],
];

/** Skills of complete suits of runes, by their kind and level. */
const ofSuits: ((level: number) => Skill)[] = [
  (level) => ({ name: "利齿套装", iconName: "skill/fang", desc: `攻击提高${level}%。`, attr: [[Attr.Atk, level]] }),
  (level) => ({ name: "烈焰套装", iconName: "skill/fire", desc: `造成的伤害提高${level}%。`, attr: [[Attr.Hurt, level]] }),
  (level) => ({ name: "四叶草套装", iconName: "skill/clover", desc: `生命提高${2 * level}%。`, attr: [[Attr.Life, 2 * level]] }),
  (level) => ({ name: "坚盾套装", iconName: "skill/shield", desc: `受到的伤害降低${level}%。`, attr: [[Attr.FreeHurt, level]] }),
  (level) => ({ name: "水滴套装", iconName: "skill/drop", desc: `防御提高${3 * level}%。`, attr: [[Attr.Defence, 3 * level]] }),
  (level) => ({ name: "雷电套装", iconName: "skill/storm", desc: `暴击率提高${2 * level}%。`, attr: [[Attr.Crit, 2 * level]] }),
];

const talent = (name: string, iconName: string, desc: string, ...attr: [Attr, number][]): Skill => ({ name, iconName: `skill/${iconName}`, desc, attr });

/** Skills of the sections of a transformation, two by two. */
const talents: Skill[] = [
  talent("利爪强化", "claw", "攻击提高5%。", [Attr.Atk, 5]),
  talent("强健体魄", "heart", "生命提高8%。", [Attr.Life, 8]),
  talent("钢筋铁骨", "shield", "防御提高10%。", [Attr.Defence, 10]),
  talent("疾风四肢", "storm", "速度提高5%。", [Attr.Speed, 5]),
  talent("弱点直觉", "axe", "暴击率提高8%。", [Attr.Crit, 8]),
  talent("坚韧意志", "wall", "抗暴率提高10%。", [Attr.Tough, 10]),
  talent("狂野之心", "fire", "攻击提高8%。", [Attr.Atk, 8]),
  talent("生命源泉", "heart", "生命提高12%。", [Attr.Life, 12]),
  talent("毁灭基因", "flame", "造成的伤害提高10%。", [Attr.Hurt, 10]),
  talent("守护基因", "shield", "受到的伤害降低10%。", [Attr.FreeHurt, 10]),
];

/** Skills of magical treasures, by level. */
const ofTreasures: ((level: number) => Skill)[] = [
  (level) => ({
    name: "守护微光", iconName: "skill/shield", desc: `全体伙伴受到的伤害降低${level + 1}%。`,
    tiggerCondition: [[When.BeginBattle]], effects: [give(friends, { type: Buff.FreeHurtAdd, strength: level + 1 })],
  }),
  (level) => ({
    name: "先声夺人", iconName: "skill/star", desc: `开战时获得${10 + 5 * level}点怒气。`,
    tiggerCondition: [[When.BeginBattle]], effects: [give(self, { type: Buff.AngerAdd, strength: 10 + 5 * level })],
  }),
  (level) => ({
    name: "越战越强", iconName: "skill/flame", desc: `每次行动后攻击提高${level}%，最多叠加五次。`,
    tiggerCondition: [[When.NormalOrAction]], effects: [give(self, { type: Buff.AttackAdd, strength: level, stacks: 5 })],
  }),
];
/** The skill of a blessing of the canyon, at its three levels. */
const blessing = (name: string, icon: string, strengths: number[], make: (strength: number) => Omit<Skill, "name" | "iconName">): Skill[] =>
  strengths.map((strength) => ({ name, iconName: `skill/${icon}`, ...make(strength) }));
const blessedWith = (what: string, type: Attr) => (strength: number) => ({ desc: `全队${what}${strength}%。`, attr: [[type, strength]] as [Attr, number][] });

/** What the canyon offers those who defend it: all of a team have it. */
export const blessings: Skill[][] = [
  blessing("猛兽之力", "fist", [15, 25, 40], blessedWith("攻击提高", Attr.Atk)),
  blessing("强壮体魄", "heart", [20, 35, 50], blessedWith("生命提高", Attr.Life)),
  blessing("岩石皮肤", "wall", [20, 35, 50], blessedWith("防御提高", Attr.Defence)),
  blessing("峡谷之风", "wind", [8, 14, 20], blessedWith("速度提高", Attr.Speed)),
  blessing("鹰眼", "eye", [12, 18, 25], blessedWith("暴击率提高", Attr.Crit)),
  blessing("雷霆一击", "axe", [25, 40, 60], blessedWith("暴击伤害提高", Attr.CritHurt)),
  blessing("燃烧斗志", "flame", [10, 16, 24], blessedWith("造成的伤害提高", Attr.Hurt)),
  blessing("同伴守护", "shield", [8, 13, 20], blessedWith("受到的伤害降低", Attr.FreeHurt)),
  blessing("灵巧步伐", "feather", [6, 10, 15], blessedWith("闪避提高", Attr.Miss)),
  blessing("战前怒吼", "drum", [30, 50, 75], (strength) => ({
    desc: `开战时全队获得${strength}点怒气。`, tiggerCondition: [[When.BeginBattle]], effects: [give(self, { type: Buff.AngerAdd, strength })],
  })),
  blessing("石英护盾", "gear", [12, 20, 30], (strength) => ({
    desc: `开战时全队获得${strength}%生命的护盾，持续两回合。`,
    tiggerCondition: [[When.BeginBattle]], effects: [give(self, { type: Buff.Shield5, strength, turns: 2 })],
  })),
  blessing("清凉山泉", "flower", [8, 12, 18], (strength) => ({
    desc: `每回合开始时，全队恢复失去生命的${strength}%。`,
    tiggerCondition: [[When.RoundNumEach, 1]], effects: [{ ...heal(strength, self), numericalSource: Source.TMLife }],
  })),
];
export const blessingId = (place: number, level: number): number => 13050000 + place * 10 + level;

const opening = (name: string, icon: string, effect: (by: By) => Pick<Skill, "desc" | "effects">): SkillBy =>
  passive(name, icon, (by) => ({ tiggerCondition: [[When.BeginBattle]], ...effect(by) }));

/** What riders gain by their vehicle, in its three places. */
const ofVehicles: SkillBy[][] = [
  [
    gift("弯道超车", "wind", Attr.Speed, 4, 7),
    gift("全速冲撞", "charge", Attr.Atk, 4, 7),
    opening("氮气加速", "flame", (by) => ({ desc: `开战时获得${by(15, 25)}点怒气。`, effects: [give(self, { type: Buff.AngerAdd, strength: by(15, 25) })] })),
  ],
  [
    gift("软绵绵", "heart", Attr.Life, 5, 8),
    gift("云中漫步", "feather", Attr.Miss, 3, 5),
    opening("云朵护盾", "shield", (by) => ({
      desc: `开战时获得护盾，可抵挡${by(10, 16)}%生命的伤害，持续两回合。`, effects: [give(self, { type: Buff.Shield5, strength: by(10, 16), turns: 2 })],
    })),
  ],
  [
    gift("点火升空", "fire", Attr.Atk, 5, 8),
    gift("精准投放", "eye", Attr.CritHurt, 10, 16),
    opening("骨头轰炸", "bone", (by) => ({ desc: `开战时对全体敌人造成${by(40, 60)}%攻击的伤害。`, effects: [hit(by(40, 60), enemies)] })),
  ],
  [
    gift("热水澡", "heal", Attr.Crue, 8, 12),
    gift("搪瓷外壳", "shield", Attr.Defence, 5, 8),
    passive("泡泡疗法", "flower", (by) => ({
      desc: `每回合开始时恢复自身${by(20, 30)}%攻击的生命。`, tiggerCondition: [[When.RoundNumEach, 1]], effects: [heal(by(20, 30), self)],
    })),
  ],
  [
    gift("加长车身", "wall", Attr.Life, 6, 10),
    gift("老司机", "crown", Attr.CritHurtFree, 10, 16),
    opening("全员上车", "paw", (by) => ({
      desc: `全体伙伴受到的伤害降低${by(3, 5)}%。`, effects: [give(friends, { type: Buff.FreeHurtAdd, strength: by(3, 5) })],
    })),
  ],
  [
    gift("反重力", "star", Attr.Speed, 6, 10),
    gift("外星合金", "gear", Attr.Defence, 8, 12),
    opening("牵引光束", "void", (by) => ({
      desc: `全体伙伴的攻击提高${by(4, 7)}%。`, effects: [give(friends, { type: Buff.AttackAdd, strength: by(4, 7) })],
    })),
  ],
];

/** What the trainer casts, in the order in which he learns it. */
const ofTrainer: SkillBy[] = [
  fury("火把连投", "torch", () => ({ desc: "向三个敌人投出火把，各造成90%攻击的伤害。", effects: [hit(90, any(3))] })),
  fury("开饭啦", "meal", () => ({ desc: "为全体伙伴恢复60%攻击的生命。", effects: [heal(60, friends)] })),
  fury("冲锋哨", "trumpet", () => ({
    desc: "全体伙伴的攻击提高15%，持续两回合。", effects: [give(friends, { type: Buff.AttackAdd, strength: 15, turns: 2 })],
  })),
  fury("飞盘特训", "disc", () => ({ desc: "飞盘掠过后排敌人，造成110%攻击的伤害。", effects: [hit(110, backRow)] })),
  fury("温暖狗窝", "kennel", () => ({
    desc: "为全体伙伴加上护盾，可抵挡自身8%生命的伤害，持续两回合。", effects: [give(friends, { type: Buff.Shield8, strength: 8, turns: 2 })],
  })),
  fury("牵引绳", "chain", () => ({
    desc: "拴住攻击最高的敌人，造成160%攻击的伤害，有60%的几率使其眩晕一回合。",
    effects: [hit(160, strongest, { type: Buff.Benumb, turns: 1, chance: 60 })],
  })),
  fury("全场加油", "roar", () => ({ desc: "全体伙伴恢复25点怒气。", effects: [give(friends, { type: Buff.AngerAdd, strength: 25 })] })),
  fury("骨头流星雨", "bone", () => ({ desc: "骨头从天而降，对全体敌人造成100%攻击的伤害。", effects: [hit(100, enemies)] })),
];

/** The torch hits where the player taps, and a burning dish shoots by itself; defence doesn't count. */
const shot = (name: string, percent: number): SkillBy => () => ({
  name, iconName: "skill/fire", desc: `造成火把攻击${percent}%的伤害，无视防御。`, action: 1,
  effects: [{ ...hit(percent, first), numericalSource: Source.AtkP }],
});

const before: By = (value) => value;
const after: By = (value, awakened = value) => awakened;

export const trainerSkills = ofTrainer.map((make, place) => ({ id: 14010010 + place * 10, level: 1, ...make(before) }));

export const skills = [
  { id: 1000, level: 1, ...shot("火把攻击", 100)(before) },
  { id: 1001, level: 1, ...shot("火花", 15)(before) },
  ...allSpecies.flatMap(({ subType, skill, awakened, isVoid }) =>
    (heroes[subType] ?? []).flatMap((make, column) => [
      { id: skill(column), level: 1, ...make(before) },
      ...(isVoid || !column ? [] : [{ id: awakened(column), level: 2, ...make(after) }]),
    ]),
  ),
  ...trainerSkills,
  ...ofVehicles.flatMap((places, i) =>
    places.flatMap((make, place) => [before, after].map((by, k) => ({ id: vehicleSkill(i + 1, place + 1, k + 1), level: k + 1, ...make(by) }))),
  ),
  ...talents.map((skill, place) => ({ id: 13020010 + place * 10, level: 1, ...skill })),
  ...ofSkins.map((make, place) => ({ id: 13010010 + place * 10, level: 1, ...make })),
  ...ofTreasures.flatMap((make, kind) =>
    Array.from({ length: SKILL_LEVELS }, (_, i) => ({ id: skillOf(kind + 1, i + 1), level: i + 1, ...make(i + 1) })),
  ),
  ...ofToys.flatMap((levels, place) => levels.map((skill, i) => ({ id: 13030010 + place * 10 + i, level: i + 1, ...skill }))),
  ...ofSuits.flatMap((make, kind) => Array.from({ length: LEVELS }, (_, i) => ({ id: suitSkill(kind + 1, i + 1), level: i + 1, ...make(i + 1) }))),
  ...blessings.flatMap((levels, place) => levels.map((skill, i) => ({ id: blessingId(place, i + 1), level: i + 1, ...skill }))),
  ...creeps.flatMap((both, place) => both.map((make, column) => ({ id: 12020010 + place * 10 + column, level: 1, ...make(before) }))),
  ...rats.map((make, place) => ({ id: 12020110 + place * 10, level: 1, ...make(before) })),
].sort((a, b) => a.id - b.id);

const BURDENS: readonly Buff[] = [Buff.Benumb, Buff.Silence, Buff.Firing, Buff.Posioned, Buff.Frozen];

/** Effects are numbered within their skill, buffs within their effect. */
export const within = (id: number, place: number): number => id * 10 + place;

export const effects = skills.flatMap((skill) =>
  (skill.effects ?? []).map(({ buffs = [], ...effect }, i) => ({
    ...effect,
    id: within(skill.id, i),
    buffs: buffs.map(({ type, strength = 0, turns, chance, stacks }, k) => ({
      id: within(within(skill.id, i), k), type, effect: [strength * 100], tiggerRate: (chance ?? 0) * 100, totalTimes: turns, canOverlay: stacks,
      gainType: BURDENS.includes(type) || type > 2000 ? Gain.Debuff : Gain.Gain, canDisperse: turns ? 1 : 0,
    })),
  })),
);
