import { BuffLO, SkillBaseLO, SkillEffectLO } from "@/config/battle";
import {
  type BattleNumberSource_Battle_Enum as NumberSource, EAttrType_Battle_Enum as Attr, type EBattleSide_Battle_Enum as Side,
  type EBuffType_Battle_Enum as BuffType, type ESkillActionType_Battle_Enum as Action, type ESkillType_Battle_Enum as SkillType,
  type ETargetType_Battle_Enum as TargetType,
} from "@/proxy/proto/BattleProto";
import type { Rows } from "../rows";
import type { BattleEntityType } from "./BattleClientDef";
import type { Condition } from "./conditions";
import { sideOf } from "./entityId";

/** What the simulation needs to know of a fighter. */
export interface FighterInfo {
  entityId: number;
  entityType: BattleEntityType;
  level: number;
  life: number;
  lifeMax: number;
  anger: number;
  angerMax: number;
  /** Converted by `plainAttr`. */
  attr: Iterable<readonly [Attr, number]>;
  skills: Iterable<number>;
}

/** Converts a transmitted attribute: rates come in ten-thousandths, others in hundredths. */
export const plainAttr = (type: Attr, sent: number): number => sent / (type < Attr.Crit ? 100 : 10_000);

/** One effect of a skill, as `SkillEffectLO` describes it. */
export interface SkillEffect {
  id: number;
  skillID: number;
  actionType: Action;
  type: SkillType;
  targetType: TargetType;
  hurtTarget: number;
  hurtTargetNum: number;
  numericalSource: NumberSource;
  coefficient: number;
  typeEx: number[];
  tmpBuff: BuffLO[];
  buffLstBeforeSkill: BuffLO[];
  buffLstAfterSkill: BuffLO[];
}

export interface Skill {
  skillID: number;
  actionType: Action;
  costAnger: number;
  useTimes: number;
  killRecover: number;
  effectLst: SkillEffect[];
  conditions: Condition[];
  /** How often it can be triggered in a round; 0 for no limit. */
  roundTimes: number;
  /** The last round in which it was triggered, and how often. */
  triggers: { round: number; times: number };
}

export interface Buff {
  /** Unique in the battle. */
  id: number;
  type: BuffType;
  row: BuffLO;
  source: Fighter;
  value: number;
  /** The rest of a shield, the change to an attribute, or the damage of each tick. */
  amount: number;
  /** Replaces the plain attack. */
  skill?: Skill;
  /** Turns left; 0 for a permanent buff. */
  turns: number;
  /** Number of the turn in which it was added. */
  since: number;
}

export class Fighter {
  readonly id: number;
  readonly side: Side;
  readonly entityType: BattleEntityType;
  readonly level: number;
  readonly angerMax: number;
  life: number;
  lifeMax: number;
  /** `lifeMax` at the start of the battle. */
  readonly firstLifeMax: number;
  anger: number;
  /** Bits of `BattleAIEntityStatusFlag`. */
  status = 0;
  /** Active skills, the plain attack first. The last usable one is cast. */
  readonly skillLst: Skill[];
  readonly plainAttack: Skill | undefined;
  /** Passive skills, which events trigger. */
  readonly pSkills: Skill[];
  readonly buffLst: Buff[] = [];
  /** Damage dealt in this round, and in the one before. */
  hurt = 0;
  lastHurt = 0;
  /** Totals of the whole battle. */
  totalHurt = 0;
  totalCure = 0;
  totalInjury = 0;
  /** `lifeMax` before clamping. It may be negative for a while, if a raising buff ends before a cutting one. */
  private lifeSum: number;
  private readonly attr: number[] = new Array<number>(Attr.AngerSkillHurt + 1).fill(0);
  private readonly initAttr: number[];

  constructor(info: FighterInfo, rows: Rows) {
    this.id = info.entityId;
    this.side = sideOf(info.entityId);
    this.entityType = info.entityType;
    this.level = info.level;
    this.life = info.life;
    this.lifeMax = info.lifeMax;
    this.firstLifeMax = info.lifeMax;
    this.lifeSum = info.lifeMax;
    this.anger = info.anger;
    this.angerMax = info.angerMax;
    for (const [type, value] of info.attr) this.attr[type] = value;
    this.initAttr = [...this.attr];
    const skillRows = [...info.skills].map((id) => rows(SkillBaseLO).get(id)).filter((row) => !!row);
    const skills = skillRows.map((row) => makeSkill(row, rows));
    this.skillLst = skills.filter(({ actionType }) => actionType);
    this.pSkills = skills.filter(({ actionType }) => !actionType);
    this.plainAttack = this.skillLst[0];
  }

  /** Returns an attribute. Only rates can be negative. */
  getAttr(type: Attr): number {
    return type < Attr.Crit ? Math.max(0, this.attr[type]!) : this.attr[type]!;
  }

  getInitAttr(type: Attr): number {
    return this.initAttr[type]!;
  }

  attrChanged(type: Attr, delta: number): void {
    this.attr[type]! += delta;
  }

  /** Changes an attribute's initial value. What buffs have added stays. */
  resetInitAttr(type: Attr, value: number): void {
    this.attrChanged(type, value - this.getInitAttr(type));
    this.initAttr[type] = value;
  }

  changeLifeMax(delta: number): void {
    this.lifeSum += delta;
    this.lifeMax = Math.max(1, this.lifeSum);
    this.life = Math.min(this.lifeMax, this.life);
  }

  changeAnger(delta: number): void {
    this.anger = Math.min(this.angerMax, Math.max(0, Math.round(this.anger + delta)));
  }

  get isAlive(): boolean {
    return this.life > 0;
  }
}

export function makeSkill(row: SkillBaseLO, rows: Rows): Skill {
  const effects = [...(row.skillEffect ?? [])].map((id) => rows(SkillEffectLO).get(id)).filter((effect) => !!effect);
  const buffs = (ids: number[] | null): BuffLO[] => (ids ?? []).map((id) => rows(BuffLO).get(id)).filter((buff) => !!buff);
  return {
    skillID: row.id,
    actionType: row.action,
    costAnger: row.angerCost,
    useTimes: 0,
    killRecover: row.killRecover,
    conditions: row.tiggerCondition ?? [],
    roundTimes: row.roundTrTimes,
    triggers: { round: 0, times: 0 },
    effectLst: effects.map((effect) => ({
      id: effect.id,
      skillID: row.id,
      actionType: row.action,
      type: effect.type,
      targetType: effect.targetType,
      hurtTarget: effect.hurtTarget,
      hurtTargetNum: effect.hurtTargetNum,
      numericalSource: effect.numericalSource,
      coefficient: effect.coefficient,
      typeEx: effect.typeEx ?? [],
      tmpBuff: buffs(effect.tmpBuff),
      buffLstBeforeSkill: buffs(effect.buffBefore),
      buffLstAfterSkill: buffs(effect.buff),
    })),
  };
}
