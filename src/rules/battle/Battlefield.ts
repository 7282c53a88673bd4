import type { BuffLO } from "@/config/battle";
import { LogMgr } from "@/extension/log/LogMgr";
import {
  EAttrType_Battle_Enum as Attr, EBuffGainType_Battle_Enum as Gain, EBuffType_Battle_Enum as BuffType,
  EConditionType_Battle_Enum as Moment, EHurtTargetType_Battle_Enum as HurtTarget, ESkillActionType_Battle_Enum as Action,
  ETargetType_Battle_Enum as TargetType,
} from "@/proxy/proto/BattleProto";
import type { Rows } from "../rows";
import { BattleEntityType } from "./BattleClientDef";
import { getBufferHelper, getShield } from "./buffs";
import { type Buff, Fighter, type FighterInfo, type Skill, type SkillEffect } from "./Fighter";
import type { BattleRes, IBattleAgency } from "./IBattleAgency";
import { PassiveSkills } from "./PassiveSkills";
import { SkillEvent } from "./SkillEvent";
import { getHelper } from "./skillEffects";
import { getEntitesByTargetType, getFilter } from "./targetFilters";

const extraTargetsOf = ({ buffLst }: Fighter): number =>
  buffLst.reduce((sum, { type, value }) => (type === BuffType.NormalTargetPlus ? sum + value : sum), 0);

/** The fighters of a battle, and what skills and buffs do to them. */
export class Battlefield {
  readonly entites = new Map<number, Fighter>();
  /** Damage multipliers by entity id. */
  readonly mulDamageConfig = new Map<number, number>();
  /** The hit being dealt. */
  readonly hit = new SkillEvent();
  round = 0;
  /** Turns of all fighters so far. */
  protected turns = 0;
  /** Fighters that can be hit while alive. */
  protected readonly heroes: Fighter[] = [];
  protected readonly passives = new PassiveSkills(this);
  /** Anger skills to be used out of turn. */
  protected readonly extraActions: { fighter: Fighter; skill: Skill }[] = [];
  /** The last action was out of turn; what it triggers counts as out of turn, too. */
  protected isOutOfTurn = false;
  /** Results not yet passed to the agency. */
  private results: BattleRes[] = [];
  private lastBuffId = 0;

  constructor(protected readonly agency: IBattleAgency, readonly rows: Rows, readonly random: () => number) {}

  addEntity(info: FighterInfo): Fighter {
    const fighter = new Fighter(info, this.rows);
    this.entites.set(fighter.id, fighter);
    if (fighter.entityType === BattleEntityType.HERO) this.heroes.push(fighter);
    return fighter;
  }

  // Casting

  /** Queues the fighter's anger skill at no cost. Does nothing if the current action is itself out of turn. */
  doActionSkill(fighter: Fighter): void {
    const skill = fighter.skillLst.find(({ actionType }) => actionType === Action.Action);
    if (skill && !this.isOutOfTurn) this.extraActions.push({ fighter, skill });
  }

  /** Casts a passive skill; `by` is whose hit has triggered it. */
  castPassive(fighter: Fighter, skill: Skill, by?: Fighter): void {
    const { anger } = fighter;
    this.cast(fighter, skill, by);
    this.postAnger(fighter, anger);
    this.sendResults();
  }

  /** Applies a skill's effects. The first result is the caster's own and has no effect id. */
  protected cast(caster: Fighter, skill: Skill, by?: Fighter): void {
    const casterRes = this.newRes(caster, caster);
    casterRes.skillId = skill.skillID;
    this.postRes(casterRes, caster);
    const extraTargets = skill.actionType === Action.Normal ? extraTargetsOf(caster) : 0;
    let times = 1;
    for (const effect of skill.effectLst) {
      const helper = getHelper(effect.type);
      for (let i = 0; i < times; i++) {
        const targets = this.findTargets(caster, effect, extraTargets, by);
        if (helper) {
          helper.execute(caster, effect, targets, this);
        } else {
          for (const target of targets) this.postRes(this.newRes(target, caster, effect), target);
        }
      }
      // An effect may repeat the next one.
      if (helper) times = helper.exectueTimes?.(caster, effect) ?? 1;
    }
  }

  /** A counter-attack on a single enemy hits the attacker `by`. */
  findTargets(caster: Fighter, { targetType, hurtTarget, hurtTargetNum }: SkillEffect, extraTargets = 0, by?: Fighter): Fighter[] {
    const candidates = getEntitesByTargetType(caster, this.heroes, targetType);
    if (hurtTarget < 0) return candidates;
    if (by && hurtTargetNum === 1 && candidates.includes(by)) return [by];
    const filter = getFilter(hurtTarget);
    if (filter) return filter(candidates, hurtTargetNum + extraTargets, this.random);
    LogMgr.log("尚未支持索敌类型", hurtTarget);
    return getFilter(HurtTarget.Random)!(candidates, Math.max(1, hurtTargetNum) + extraTargets, this.random);
  }

  anyEnemyOf(fighter: Fighter): Fighter | undefined {
    const enemies = getEntitesByTargetType(fighter, this.heroes, TargetType.Enemy);
    return enemies[Math.floor(this.random() * enemies.length)];
  }

  // Results

  newRes(target: Fighter, source?: Fighter, effect?: SkillEffect): BattleRes {
    return {
      entityId: target.id, sourceId: source?.id ?? 0, skillId: effect?.skillID ?? 0, effectId: effect?.id ?? 0,
      value: 0, status: 0, life: 0, anger: 0, shield: 0, buffAdd: undefined, buffRemove: undefined, buffAccount: undefined,
    };
  }

  /** Adds a result, with the target's current state. */
  postRes(res: BattleRes, target: Fighter): void {
    res.life = target.life;
    res.anger = target.anger;
    res.shield = getShield(target);
    this.results.push(res);
  }

  /** Adds a result for a fighter whose anger has changed since it was `before`. */
  protected postAnger(fighter: Fighter, before: number): void {
    if (fighter.anger !== before) this.postRes(this.newRes(fighter), fighter);
  }

  /** Returns the results that the agency doesn't have yet, and leaves them to the caller. */
  takeResults(): BattleRes[] {
    const { results } = this;
    this.results = [];
    return results;
  }

  protected sendResults(): void {
    if (this.results.length) this.agency.pushSyncBattleRes(this.takeResults());
  }

  // Life

  changeEntityLife(fighter: Fighter, delta: number, res: BattleRes): void {
    res.value = delta || 0;
    if (delta < 0) fighter.totalInjury -= delta;
    fighter.life = Math.max(0, Math.min(fighter.lifeMax, fighter.life + delta));
    if (!fighter.isAlive) this.useCharm(fighter, res);
  }

  private useCharm(fighter: Fighter, res: BattleRes): void {
    const charm = fighter.buffLst.find(({ type }) => type === BuffType.HuShenFu);
    if (!charm) return;
    fighter.life = Math.ceil((fighter.lifeMax * charm.value) / 10_000);
    this.removeBuff(fighter, charm, res);
  }

  /** Triggers what follows a change of life, by a hit or by a buff. */
  onLifeChanged(fighter: Fighter, hit?: SkillEvent): void {
    if (!fighter.isAlive) return this.die(fighter, hit);
    if (!hit?.damage) return;
    this.passives.trigger([Moment.Damage, Moment.LifeLowerTotalLife, Moment.HurtResultUpperTotalLife], fighter, hit);
  }

  /** Applies a buff's damage, or healing if negative. */
  applyBuffDamage(fighter: Fighter, amount: number, { type, source }: Buff): void {
    if (!fighter.isAlive) return;
    const res = this.newRes(fighter, source);
    res.buffAccount = [{ type, value: amount }];
    this.changeEntityLife(fighter, -amount, res);
    if (amount > 0) source.totalHurt += amount;
    else source.totalCure -= amount;
    this.postRes(res, fighter);
    this.onLifeChanged(fighter);
  }

  private die(fighter: Fighter, hit?: SkillEvent): void {
    this.removeBuffs(fighter, () => true);
    this.passives.trigger([Moment.Death], fighter, hit);
    const killer = hit && this.entites.get(hit.sourceID);
    if (!killer) return;
    const killingSkill = [...killer.skillLst, ...killer.pSkills].find(({ skillID }) => skillID === hit.skillID);
    killer.changeAnger(killingSkill?.killRecover ?? 0);
  }

  // Buffs

  /** Adds a buff to a fighter. Returns undefined if it's resisted or takes effect only once. */
  addBuff(holder: Fighter, row: BuffLO, source: Fighter, res: BattleRes = {}): Buff | undefined {
    if (!holder.isAlive || !this.acceptsBuff(holder, row, source)) return undefined;
    const helper = getBufferHelper(row.type);
    const sameBuffs = holder.buffLst.filter((buff) => buff.row.id === row.id);
    if (!helper?.limitsItself && sameBuffs.length >= Math.max(1, row.canOverlay)) this.removeBuff(holder, sameBuffs[0]!, res);
    const [value = 0] = row.effect as number[];
    this.lastBuffId++;
    const buff: Buff = { id: this.lastBuffId, type: row.type, row, source, value, amount: 0, turns: row.totalTimes, since: this.turns };
    if (helper?.onAdd?.(holder, buff, this, res) === false) return undefined;
    holder.buffLst.push(buff);
    res.buffAdd = [...(res.buffAdd ?? []), { xId: buff.id, type: buff.type, value }];
    this.passives.trigger([Moment.BuffTrigger, Moment.SignNum], holder);
    return buff;
  }

  removeBuff(holder: Fighter, buff: Buff, res: BattleRes = {}): void {
    const index = holder.buffLst.indexOf(buff);
    if (index < 0) return;
    holder.buffLst.splice(index, 1);
    getBufferHelper(buff.type)?.onRemove?.(holder, buff);
    res.buffRemove = [...(res.buffRemove ?? []), buff.id];
  }

  removeBuffs(holder: Fighter, which: (buff: Buff) => boolean, res?: BattleRes): void {
    for (const buff of holder.buffLst.filter(which)) this.removeBuff(holder, buff, res);
  }

  private acceptsBuff(holder: Fighter, { gainType, tiggerRate }: BuffLO, source: Fighter): boolean {
    let chance = tiggerRate / 10_000 || 1;
    if (gainType === Gain.Debuff) {
      if (holder.buffLst.some(({ type }) => type === BuffType.Immune)) return false;
      chance += source.getAttr(Attr.BuffControl) - holder.getAttr(Attr.FreeControl) - holder.getAttr(Attr.Tenacity);
    }
    return chance >= 1 || this.random() < chance;
  }
}
