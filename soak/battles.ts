import { LogMgr } from "@/extension/log/LogMgr";
import {
  BattleNumberSource_Battle_Enum as Source, EAttrType_Battle_Enum as Attr, EBuffType_Battle_Enum as Buff,
  EConditionType_Battle_Enum as When, EHurtTargetType_Battle_Enum as Who, ESkillType_Battle_Enum as Kind, ETargetType_Battle_Enum as Side,
} from "@/proxy/proto/BattleProto";
import { BattleEntityType } from "@/rules/battle/BattleClientDef";
import type { FighterInfo } from "@/rules/battle/Fighter";
import { resolveBattle } from "@/rules/battle/rounds";
import { skillRows } from "../test/support/skillRows";
import type { Random } from "./support/Random";

const values = (numbers: object): number[] => Object.values(numbers).filter((value) => typeof value === "number");
const list = <T>(random: Random, most: number, make: () => T): T[] => Array.from({ length: random.int(most + 1) }, make);

/** Skills with random effects, buffs, conditions and numbers. */
function anyRows(random: Random) {
  const ids = (from: number, most: number, end = 12) => list(random, most, () => from + random.int(end));
  const condition = () => [random.pick(values(When)), random.int(10_000), random.int(4)];
  const skills = Array.from({ length: 12 }, (_, i) => ({
    id: i, action: i < 4 ? 1 : random.int(3), angerCost: random.int(120), killRecover: random.int(60), skillEffect: ids(100, 3),
    tiggerCondition: i ? list(random, 2, condition) : [],
  }));
  const effects = Array.from({ length: 12 }, (_, i) => ({
    id: 100 + i, type: random.pick([...values(Kind), 99]), numericalSource: random.pick(values(Source)), coefficient: random.int(3000),
    targetType: random.pick(values(Side)), hurtTarget: random.pick([-1, 99, ...values(Who)]), hurtTargetNum: random.int(4),
    typeEx: [random.int(200)],
    buff: ids(200, 2, 60), buffBefore: ids(200, 1, 60), tmpBuff: ids(200, 1, 60),
  }));
  const buffs = Array.from({ length: 60 }, (_, i) => ({
    id: 200 + i, type: random.pick(values(Buff)), tiggerRate: random.int(12_000), effect: [random.int(8000), random.pick(values(Attr))],
    totalTimes: random.int(4), canOverlay: random.int(5), gainType: random.int(3), canDisperse: random.int(2),
    effectEx: list(random, 1, condition),
  }));
  return skillRows(skills, effects, buffs);
}

const anyone = (random: Random, entityId: number): FighterInfo => ({
  entityId, entityType: random.int(12) ? BattleEntityType.HERO : BattleEntityType.SUMMONER, level: random.int(100),
  life: 1 + random.int(5000), lifeMax: 5000, anger: random.int(100), angerMax: 100,
  attr: values(Attr).map((type) => [type, type < Attr.Crit ? random.int(1000) : random.int(100) / 100 - 0.2] as const),
  skills: [0, ...list(random, 4, () => random.int(12))],
});

/** Random battles must end with valid numbers, and their record must lead to the final lives. */
export default function battles(random: Random, rounds: number, isOver = (): boolean => false): void {
  // Unknown target types are logged.
  LogMgr.sink = () => {};
  for (let battle = 0; battle < rounds && !isOver(); battle++) {
    const team = (first: number) => Array.from({ length: 1 + random.int(5) }, (_, i) => anyone(random, first + i));
    const fighters = [...team(1101), ...team(2101)];
    const { rounds: record, entityResults } = resolveBattle({ rows: anyRows(random), seed: battle, maxRound: 15 }, fighters);
    const lives = new Map(fighters.map(({ entityId, life }) => [entityId, life]));
    for (const result of record.flatMap(({ results }) => [...results!])) {
      const { entityId, value, life, anger, shield } = result;
      const isSound = [value, life, anger, shield].every(Number.isInteger) && life! >= 0 && shield! >= 0;
      if (!isSound) throw new Error(`battle ${battle}: ${JSON.stringify(result)}`);
      lives.set(entityId!, life!);
    }
    for (const { entityId, life } of entityResults) {
      const seen = lives.get(entityId!);
      if (seen !== life) throw new Error(`battle ${battle}: ${entityId} is left with ${life}, not with ${seen}`);
    }
  }
}
