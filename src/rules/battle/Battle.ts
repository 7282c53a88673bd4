import {
  EAttrType_Battle_Enum as Attr, EBattleResult_Battle_Enum as Result, EBattleSide_Battle_Enum as Side, EBuffType_Battle_Enum as BuffType,
  EConditionType_Battle_Enum as Moment, ESkillActionType_Battle_Enum as Action,
} from "@/proxy/proto/BattleProto";
import type { Rows } from "../rows";
import { seededRandom } from "../random";
import { BattleAIEntityStatus as Status, BattleAIMode, BattleEntityType } from "./BattleClientDef";
import { Battlefield } from "./Battlefield";
import { getBufferHelper } from "./buffs";
import { checkConditions } from "./conditions";
import type { Fighter, Skill } from "./Fighter";
import type { IBattleAgency, IBattleAIListener } from "./IBattleAgency";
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
export class Battle extends Battlefield implements IBattleAIListener {
  readonly torch: Torch;
  isEnd = false;
  private readonly mode: BattleAIMode;
  private readonly maxRound: number;
  /** Fighters that have yet to act in this round. */
  private doList: Fighter[] = [];
  /** The action being shown, with its fighter's anger at the start. */
  private currentAction: { fighter: Fighter; skill: Skill; isTurn: boolean; timeout: number; anger: number } | undefined;

  constructor({ agency, rows, seed, maxRound, mode = BattleAIMode.NORMAL }: BattleOptions) {
    super(agency, rows, seededRandom(seed));
    this.maxRound = maxRound;
    this.mode = mode;
    this.torch = new Torch(this, agency, mode === BattleAIMode.ONLY_TORCH);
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
    this.passives.trigger([Moment.NormalOrAction], fighter);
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
      if (this.round === 1) this.passives.trigger([Moment.BeginBattle], fighter);
      this.passives.trigger([Moment.RoundNumEach], fighter);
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

  /** The buff `ActionChange` makes anger skills free. */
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
    this.passives.trigger([isPlain ? Moment.NormalSkill : Moment.AngerSkill], fighter);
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
}
