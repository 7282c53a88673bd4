import type { BuffLO } from "@/config/battle";
import { LogMgr } from "@/extension/log/LogMgr";
import {
  EAttrType_Battle_Enum as Attr, EBattleResult_Battle_Enum as Result, EBattleSide_Battle_Enum as Side, EBuffGainType_Battle_Enum as Gain,
  EBuffType_Battle_Enum as BuffType, EConditionType_Battle_Enum as Moment, EHurtTargetType_Battle_Enum as HurtTarget,
  ESkillActionType_Battle_Enum as Action, ETargetType_Battle_Enum as TargetType,
} from "@/proxy/proto/BattleProto";
import type { Rows } from "../rows";
import { seededRandom } from "../random";
import { BattleAIEntityStatus as Status, BattleAIMode, BattleEntityType } from "./BattleClientDef";
import { getBufferHelper, getShield } from "./buffs";
import { checkConditions } from "./conditions";
import { type Buff, Fighter, type FighterInfo, type Skill, type SkillEffect } from "./Fighter";
import type { BattleRes, IBattleAgency, IBattleAIListener } from "./IBattleAgency";
import { PassiveSkills } from "./PassiveSkills";
import { SkillEvent } from "./SkillEvent";
import { getHelper } from "./skillEffects";
import { getEntitesByTargetType, getFilter } from "./targetFilters";
import { Torch } from "./Torch";

export interface BattleOptions {
  /** Shows or records what happens. */
  agency: IBattleAgency;
  rows: Rows;
  /** The same seed, fighters and commands give the same battle. */
  seed: number;
  maxRound: number;
  mode?: BattleAIMode;
}

const ANGER_OF_PLAIN_ATTACK = 50;
/** Seconds after which the battle goes on even if nobody has reported that a skill was shown. */
const SHOW_TIMEOUT = 5;

/** Returns who acts in a round, in this order: trainers first, then the fastest heroes. */
function turnOrder(fighters: Iterable<Fighter>): Fighter[] {
  const rank = ({ entityType }: Fighter): number => (entityType === BattleEntityType.SUMMONER ? 0 : 1);
  return [...fighters]
    .filter(({ isAlive, entityType }) => isAlive && entityType !== BattleEntityType.TORCH)
    .sort((a, b) => rank(a) - rank(b) || b.getAttr(Attr.Speed) - a.getAttr(Attr.Speed) || a.id - b.id);
}

/**
 * Simulates a battle action by action. The caller adds fighters and calls `procress` until `isEnd`. Each action goes to the agency; the
 * next one follows after `onSkillDone`.
 */
export class Battle implements IBattleAIListener {
  readonly entites = new Map<number, Fighter>();
  readonly torch: Torch;
  readonly rows: Rows;
  readonly random: () => number;
  /** Damage multipliers by entity id. */
  readonly mulDamageConfig = new Map<number, number>();
  /** The hit being dealt. */
  readonly hit = new SkillEvent();
  round = 0;
  isEnd = false;
  private readonly agency: IBattleAgency;
  private readonly mode: BattleAIMode;
  private readonly maxRound: number;
  private readonly passives = new PassiveSkills(this);
  /** Fighters that can be hit while alive. */
  private readonly heroes: Fighter[] = [];
  /** Fighters that have yet to act in this round. */
  private doList: Fighter[] = [];
  /** Anger skills to be used out of turn. */
  private readonly extraActions: { fighter: Fighter; skill: Skill }[] = [];
  /** The last action was out of turn; what it triggers counts as out of turn, too. */
  private isOutOfTurn = false;
  /** The action being shown, with its fighter's anger at the start. */
  private currentAction: { fighter: Fighter; skill: Skill; isTurn: boolean; timeout: number; anger: number } | undefined;
  /** Results not yet passed to the agency. */
  private readonly results: BattleRes[] = [];
  private turns = 0;
  private lastBuffId = 0;

  constructor({ agency, rows, seed, maxRound, mode = BattleAIMode.NORMAL }: BattleOptions) {
    this.agency = agency;
    this.rows = rows;
    this.random = seededRandom(seed);
    this.maxRound = maxRound;
    this.mode = mode;
    this.torch = new Torch(this, agency, mode === BattleAIMode.ONLY_TORCH);
  }

  addEntity(info: FighterInfo): Fighter {
    const fighter = new Fighter(info, this.rows);
    this.entites.set(fighter.id, fighter);
    if (fighter.entityType === BattleEntityType.HERO) this.heroes.push(fighter);
    return fighter;
  }

  /** Advances the battle: fires the torch, and starts the next action unless one is still being shown. */
  procress(seconds: number): void {
    if (this.isEnd) return;
    this.torch.procressCmd();
    if (this.mode === BattleAIMode.ONLY_TORCH) return;
    this.endOverdueAction(seconds);
    if (this.currentAction) return;
    this.passives.castTriggered();
    if (this.endIfDecided()) return;
    // In the guide only the torch fights.
    if (this.mode !== BattleAIMode.GUIDE) this.nextAction();
  }

  /** Called when an action has been shown. Ends its fighter's turn. */
  onSkillDone(entityId: number, skillId: number): void {
    const { currentAction } = this;
    if (currentAction?.fighter.id !== entityId || currentAction.skill.skillID !== skillId) return;
    this.currentAction = undefined;
    const { fighter, isTurn, anger } = currentAction;
    this.postAnger(fighter, anger);
    this.passives.trigger(Moment.NormalOrAction, fighter);
    for (const buff of [...fighter.buffLst]) getBufferHelper(buff.type)?.onActed?.(fighter, buff, this);
    if (isTurn) this.endTurn(fighter);
    this.sendResults();
  }

  // Rounds and turns

  /** Ends the current action if nobody has reported in time that it was shown. */
  private endOverdueAction(seconds: number): void {
    const { currentAction } = this;
    if (!currentAction) return;
    currentAction.timeout -= seconds;
    if (currentAction.timeout <= 0) this.onSkillDone(currentAction.fighter.id, currentAction.skill.skillID);
  }

  private nextAction(): void {
    const extra = this.extraActions.shift();
    this.isOutOfTurn = !!extra;
    if (extra) return this.useSkill(extra.fighter, extra.skill, { isTurn: false });
    const fighter = this.doList.shift();
    if (!fighter) this.nextRound();
    else if (fighter.isAlive) this.takeTurn(fighter);
  }

  private nextRound(): void {
    if (this.round) this.agency.endEndRound(this.round);
    if (this.round >= this.maxRound) return this.end(Result.EBattleResultLose);
    this.round++;
    this.agency.startOneRound(this.round);
    this.doList = turnOrder(this.entites.values());
    for (const fighter of this.doList) {
      fighter.lastHurt = fighter.hurt;
      fighter.hurt = 0;
      for (const buff of [...fighter.buffLst]) getBufferHelper(buff.type)?.onRoundStart?.(fighter, buff, this);
      if (this.round === 1) this.passives.trigger(Moment.BeginBattle, fighter);
      this.passives.trigger(Moment.RoundNumEach, fighter);
    }
    this.sendResults();
  }

  private takeTurn(fighter: Fighter): void {
    this.turns++;
    fighter.status = fighter.buffLst.reduce((bits, { type }) => bits | (getBufferHelper(type)?.status ?? 0), Status.NORMAL);
    const canAct = !(fighter.status & Status.NO_ATTACK);
    const skill = canAct ? this.chooseSkill(fighter) : undefined;
    if (skill) return this.useSkill(fighter, skill, { isTurn: true });
    this.endTurn(fighter);
    this.sendResults();
  }

  /** Trainers cast one skill a round, in order. */
  private chooseSkill(fighter: Fighter): Skill | undefined {
    const { skillLst } = fighter;
    if (fighter.entityType === BattleEntityType.SUMMONER) return skillLst[(this.round - 1) % skillLst.length];
    return skillLst.findLast((skill) => this.checkSkillCondition(fighter, skill));
  }

  private checkSkillCondition(fighter: Fighter, skill: Skill): boolean {
    const preventingStatus = skill.actionType === Action.Action ? Status.NO_SKILL : Status.NO_NORMAL;
    if (fighter.status & preventingStatus) return false;
    return fighter.anger >= this.costOf(fighter, skill) && checkConditions(skill.conditions, fighter, this);
  }

  private costOf({ buffLst }: Fighter, { costAnger }: Skill): number {
    return buffLst.some(({ type }) => type === BuffType.ActionChange) ? 0 : costAnger;
  }

  private useSkill(fighter: Fighter, skill: Skill, { isTurn }: { isTurn: boolean }): void {
    if (!fighter.isAlive) return;
    const isPlain = skill.actionType === Action.Normal;
    if (isTurn) fighter.changeAnger(-this.costOf(fighter, skill));
    skill.useTimes++;
    if (isPlain) fighter.changeAnger(ANGER_OF_PLAIN_ATTACK);
    this.currentAction = { fighter, skill, isTurn, timeout: SHOW_TIMEOUT, anger: fighter.anger };
    this.passives.trigger(isPlain ? Moment.NormalSkill : Moment.AngerSkill, fighter);
    this.cast(fighter, skill);
    this.agency.pushBattleRes(this.takeResults());
  }

  private endTurn(fighter: Fighter): void {
    const res = this.newRes(fighter);
    for (const buff of [...fighter.buffLst]) {
      const helper = getBufferHelper(buff.type);
      helper?.onTurnEnd?.(fighter, buff, this);
      if (!buff.turns || buff.since === this.turns) continue;
      buff.turns--;
      if (buff.turns) continue;
      helper?.onExpire?.(fighter, buff, this);
      this.removeBuff(fighter, buff, res);
    }
    if (res.buffRemove && fighter.isAlive) this.postRes(res, fighter);
  }

  /** Ends the battle if a side has no heroes left. Returns whether it has ended. */
  private endIfDecided(): boolean {
    const hasHeroes = (side: Side): boolean => this.heroes.some((hero) => hero.isAlive && hero.side === side);
    const hasAttackers = hasHeroes(Side.EBattleSideAttack) || this.mode === BattleAIMode.GUIDE;
    const hasDefenders = hasHeroes(Side.EBattleSideDefence);
    if (hasAttackers && hasDefenders) return false;
    if (this.round) this.agency.endEndRound(this.round);
    if (hasAttackers) this.end(Result.EBattleResultWin);
    else this.end(hasDefenders ? Result.EBattleResultLose : Result.EBattleResultDraw);
    return true;
  }

  private end(result: Result): void {
    this.isEnd = true;
    this.agency.battleEnd(result, new Map([...this.entites.values()].map(({ id, life }) => [id, life])));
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
  private cast(caster: Fighter, skill: Skill, by?: Fighter): void {
    this.postRes({ ...this.newRes(caster, caster), skillId: skill.skillID }, caster);
    let extraTargets = 0;
    if (skill.actionType === Action.Normal) {
      for (const { type, value } of caster.buffLst) if (type === BuffType.NormalTargetPlus) extraTargets += value;
    }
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
  private postAnger(fighter: Fighter, before: number): void {
    if (fighter.anger !== before) this.postRes(this.newRes(fighter), fighter);
  }

  /** Returns the results that the agency doesn't have yet, and leaves them to the caller. */
  takeResults(): BattleRes[] {
    return this.results.splice(0);
  }

  private sendResults(): void {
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
    const moments = [Moment.Damage, Moment.LifeLowerTotalLife, Moment.HurtResultUpperTotalLife];
    for (const moment of moments) this.passives.trigger(moment, fighter, hit);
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
    this.passives.trigger(Moment.Death, fighter, hit);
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
    for (const moment of [Moment.BuffTrigger, Moment.SignNum]) this.passives.trigger(moment, holder);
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
