import {
  BattleNumberSource_Battle_Enum as Source, EAttrType_Battle_Enum as Attr, EBuffType_Battle_Enum as BuffType,
  EEffectStatus_Battle_Enum as Status, ESkillActionType_Battle_Enum as Action, ESkillType_Battle_Enum as SkillType,
} from "@/proxy/proto/BattleProto";
import type { Battlefield } from "./Battlefield";
import { BattleAIDamageType } from "./BattleClientDef";
import { getBufferHelper } from "./buffs";
import type { Fighter, SkillEffect } from "./Fighter";

interface Numbers {
  value: number;
  status: number;
}

interface SkillEffectHelper {
  /** How often the skill's next effect is applied; 1 by default. */
  exectueTimes?(caster: Fighter, effect: SkillEffect): number;
  execute(caster: Fighter, effect: SkillEffect, targets: readonly Fighter[], battle: Battlefield): void;
}

const ANGER_WHEN_HURT = 10;

export const mergeEffectStatus = (status: number, bit: Status): number => status | (1 << bit);

/** Rounds up, tolerating floating-point errors. */
const ceil = (value: number): number => Math.ceil(value - 1e-6) || 0;

/** Returns the damage of a hit by the caster's attack. `coefficient` is in thousandths. */
export function calculate(caster: Fighter, coefficient: number, target: Fighter): number {
  const defence = target.getAttr(Attr.Defence) * (1 - caster.getAttr(Attr.ArmorBreak));
  const reduction = Math.min(0.7, defence / (defence + 85 * caster.level + 400));
  return ceil((caster.getAttr(Attr.Atk) * coefficient * (1 - reduction)) / 1000);
}

const isHit = (caster: Fighter, target: Fighter, { random }: Battlefield): boolean =>
  random() < 1 + caster.getAttr(Attr.Hit) - target.getAttr(Attr.Miss);
const isCrit = (caster: Fighter, target: Fighter, { random }: Battlefield): boolean =>
  random() < caster.getAttr(Attr.Crit) - target.getAttr(Attr.Tough);
const isParry = (caster: Fighter, target: Fighter, { random }: Battlefield): boolean =>
  random() < target.getAttr(Attr.Parry) - caster.getAttr(Attr.Precise);

const critHurt = (caster: Fighter, target: Fighter): number => 1 + caster.getAttr(Attr.CritHurt) - target.getAttr(Attr.CritHurtFree);

/** Returns the value of an effect that ignores defence. */
function getNumericalSource(caster: Fighter, target: Fighter, effect: SkillEffect, { random }: Battlefield): Numbers {
  const share = effect.coefficient / 1000;
  if (effect.numericalSource === Source.TMLife) return { value: ceil((target.lifeMax - target.life) * share), status: 0 };
  if (effect.numericalSource === Source.Damage) return { value: ceil(caster.hurt * share), status: 0 };
  if (effect.numericalSource !== Source.AtkP) return { value: 0, status: 0 };
  const value = ceil(caster.getAttr(Attr.Atk) * share);
  // Hits that ignore defence are only critical through a buff.
  const chance = caster.buffLst.find(({ type }) => type === BuffType.RealHurtCrit)?.value;
  if (!chance || random() * 10_000 >= chance) return { value, status: 0 };
  return { value: ceil(value * critHurt(caster, target)), status: mergeEffectStatus(0, Status.Crit) };
}

function strike(caster: Fighter, target: Fighter, effect: SkillEffect, battle: Battlefield): Numbers {
  const { numericalSource, typeEx } = effect;
  if (numericalSource !== Source.Atk && numericalSource !== Source.EffectorDiv2) return getNumericalSource(caster, target, effect, battle);
  if (!isHit(caster, target, battle)) return { value: 0, status: mergeEffectStatus(0, Status.Miss) };
  let { coefficient } = effect;
  if (numericalSource === Source.EffectorDiv2) {
    const sharers = [...battle.entites.values()].filter(({ side }) => side === target.side).length;
    coefficient = Math.min(typeEx[0] ?? coefficient, coefficient / (sharers || 1));
  }
  const base = calculate(caster, coefficient, target);
  let value = base;
  let status = 0;
  if (isCrit(caster, target, battle)) {
    value += ceil(base * critHurt(caster, target));
    status = mergeEffectStatus(status, Status.Crit);
  }
  if (isParry(caster, target, battle)) {
    value -= ceil(base * caster.getAttr(Attr.ParryCoff));
    status = mergeEffectStatus(status, Status.Parry);
  }
  return { value: Math.max(0, value), status };
}

/** Returns the damage factor from the caster's bonuses and the target's reductions. */
function damageFactor(caster: Fighter, target: Fighter, isSkill: boolean): number {
  const bonus = caster.getAttr(Attr.Hurt) + caster.getAttr(Attr.HurtRate2) + caster.getAttr(Attr.FinalHurtAdd);
  const reduction = target.getAttr(Attr.FreeHurt) + target.getAttr(Attr.FreeHurtRate2) + target.getAttr(Attr.FinalFreeHurt);
  const skillBonus = caster.getAttr(Attr.SkillHurt) + caster.getAttr(Attr.SkillHurtAdd) + caster.getAttr(Attr.AngerSkillHurt);
  const skillReduction = target.getAttr(Attr.BeSkillHurt) + target.getAttr(Attr.SkillHurtFree);
  return Math.max(0, 1 + bonus - reduction + (isSkill ? skillBonus - skillReduction : 0));
}

function damage(caster: Fighter, effect: SkillEffect, target: Fighter, battle: Battlefield): void {
  const res = battle.newRes(target, caster, effect);
  const temporary = effect.tmpBuff.map((row) => battle.addBuff(target, row, caster));
  for (const row of effect.buffLstBeforeSkill) battle.addBuff(target, row, caster, res);

  const { value, status } = strike(caster, target, effect, battle);
  const hit = battle.hit.init(BattleAIDamageType.SKILL_ATTACK, value);
  hit.sourceID = caster.id;
  hit.skillID = effect.skillID;
  hit.status = status;
  if (value) {
    const factor = damageFactor(caster, target, effect.actionType === Action.Action);
    hit.damage = ceil(value * factor * (battle.mulDamageConfig.get(caster.id) ?? 1));
    for (const buff of [...target.buffLst]) getBufferHelper(buff.type)?.onHurt?.(target, buff, hit, battle, res);
    if (!hit.damage && !hit.shield) hit.status = mergeEffectStatus(hit.status, Status.Lose);
  }
  for (const buff of temporary) if (buff) battle.removeBuff(target, buff);

  caster.hurt += hit.damage;
  caster.totalHurt += hit.damage;
  battle.changeEntityLife(target, -hit.damage, res);
  if (hit.damage) target.changeAnger(ANGER_WHEN_HURT);
  res.status = hit.status;
  for (const row of effect.buffLstAfterSkill) battle.addBuff(target, row, caster, res);
  battle.postRes(res, target);
  battle.onLifeChanged(target, hit);
  applyLifeSteal(caster, effect, target, hit.damage, battle);
}

/** Heals the caster by life steal, minus the damage that the target reflects. */
function applyLifeSteal(caster: Fighter, effect: SkillEffect, target: Fighter, dealt: number, battle: Battlefield): void {
  const lifeChange = ceil(dealt * (caster.getAttr(Attr.SockBlood) - target.getAttr(Attr.AntiInjury)));
  if (!lifeChange || !caster.isAlive) return;
  const res = battle.newRes(caster, caster, effect);
  // Reflected damage never kills.
  battle.changeEntityLife(caster, Math.max(lifeChange, 1 - caster.life), res);
  battle.postRes(res, caster);
}

function cure(caster: Fighter, effect: SkillEffect, target: Fighter, battle: Battlefield): void {
  const res = battle.newRes(target, caster, effect);
  const amount =
    effect.numericalSource === Source.Atk
      ? (caster.getAttr(Attr.Atk) * effect.coefficient) / 1000
      : getNumericalSource(caster, target, effect, battle).value;
  const cured = ceil(amount * Math.max(0, 1 + caster.getAttr(Attr.Crue)) * Math.max(0, 1 + target.getAttr(Attr.BeCrue)));
  caster.totalCure += Math.min(cured, target.lifeMax - target.life);
  battle.changeEntityLife(target, cured, res);
  for (const row of [...effect.buffLstBeforeSkill, ...effect.buffLstAfterSkill]) battle.addBuff(target, row, caster, res);
  battle.postRes(res, target);
}

const damaging: SkillEffectHelper = {
  execute: (caster, effect, targets, battle) => {
    for (const target of targets) if (target.isAlive) damage(caster, effect, target, battle);
  },
};

const helpers: Partial<Record<SkillType, SkillEffectHelper>> = {
  [SkillType.None]: { execute() {} },
  [SkillType.Damage]: damaging,
  [SkillType.Cure]: {
    execute: (caster, effect, targets, battle) => {
      for (const target of targets) cure(caster, effect, target, battle);
    },
  },
  /** Only adds buffs. */
  [SkillType.Normal]: {
    execute: (caster, effect, targets, battle) => {
      for (const target of targets) {
        const res = battle.newRes(target, caster, effect);
        for (const row of [...effect.buffLstBeforeSkill, ...effect.buffLstAfterSkill]) battle.addBuff(target, row, caster, res);
        battle.postRes(res, target);
      }
    },
  },
  /** One hit of several that are shown one by one. */
  [SkillType.ChenXia]: damaging,
  /** Repeats the next effect for each buff of a type on the caster. */
  [SkillType.BuffCopyEffect]: {
    exectueTimes: ({ buffLst }, { typeEx: [type] }) => buffLst.filter((buff) => buff.type === type).length,
    execute() {},
  },
};

export const getHelper = (type: SkillType): SkillEffectHelper | undefined => helpers[type];
