import { EConditionType_Battle_Enum as Moment } from "@/proxy/proto/BattleProto";
import type { Battlefield } from "./Battlefield";
import { checkConditions } from "./conditions";
import type { Fighter, Skill } from "./Fighter";
import type { SkillEvent } from "./SkillEvent";

const awaits = ({ conditions }: Skill, moment: Moment): boolean => conditions.some(([type]) => type === moment);

/** Counts that a skill is triggered. Returns false if it was triggered often enough in this round. */
function countTrigger({ triggers, roundTimes }: Skill, round: number): boolean {
  if (triggers.round !== round) Object.assign(triggers, { round, times: 0 });
  if (roundTimes && triggers.times >= roundTimes) return false;
  triggers.times++;
  return true;
}

/** The fighters' passive skills. Events trigger them, and they are cast once the current action is over. */
export class PassiveSkills {
  private readonly triggered: { fighter: Fighter; skill: Skill; by?: Fighter }[] = [];
  /** What happens while they are cast triggers nothing more. */
  private isCasting = false;

  constructor(private readonly battle: Battlefield) {}

  /** Triggers a fighter's skills. If a skill awaits several of an event's moments, only the first one counts. */
  trigger(moments: readonly Moment[], fighter: Fighter, hit?: SkillEvent): void {
    if (this.isCasting) return;
    const { battle } = this;
    for (const moment of moments) {
      for (const skill of fighter.pSkills) {
        // Most skills await none of them.
        if (!awaits(skill, moment) || moments.find((candidate) => awaits(skill, candidate)) !== moment) continue;
        if (!checkConditions(skill.conditions, fighter, battle, moment, hit) || !countTrigger(skill, battle.round)) continue;
        this.triggered.push({ fighter, skill, by: hit && battle.entites.get(hit.sourceID) });
      }
    }
  }

  castTriggered(): void {
    if (!this.triggered.length) return;
    this.isCasting = true;
    for (const { fighter, skill, by } of this.triggered.splice(0)) {
      // A dead fighter only casts skills that are triggered by death.
      if (fighter.isAlive || awaits(skill, Moment.Death)) this.battle.castPassive(fighter, skill, by);
    }
    this.isCasting = false;
  }
}
