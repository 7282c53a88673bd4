import { EConditionType_Battle_Enum as Kind, type EBuffType_Battle_Enum as BuffType } from "@/proxy/proto/BattleProto";
import type { Battlefield } from "./Battlefield";
import type { Fighter } from "./Fighter";
import type { SkillEvent } from "./SkillEvent";

/** A condition's type and arguments. Shares and chances are in ten-thousandths. */
export type Condition = [type: Kind, ...args: number[]];

type Rule = (fighter: Fighter, args: number[], battle: Battlefield, event?: SkillEvent) => boolean;

const RATE = 10_000;
const count = ({ buffLst }: Fighter, type: BuffType): number => buffLst.filter((buff) => buff.type === type).length;

/** Conditions that only hold at the moment they name. */
const moments: Partial<Record<Kind, Rule>> = {
  [Kind.RoundNumEach]: (_fighter, [each = 1], { round }) => round % each === 0,
  [Kind.BeginBattle]: () => true,
  [Kind.Damage]: () => true,
  [Kind.Death]: () => true,
  [Kind.NormalSkill]: () => true,
  [Kind.AngerSkill]: () => true,
  [Kind.NormalOrAction]: () => true,
};

const states: Partial<Record<Kind, Rule>> = {
  [Kind.PropEffect]: (_fighter, [chance = 0], battle) => battle.random() * RATE < chance,
  [Kind.LifeLowerTotalLife]: ({ life, lifeMax }, [share = 0]) => life * RATE < lifeMax * share,
  [Kind.HurtResultUpperTotalLife]: ({ lifeMax }, [share = 0], _battle, event) => (event?.damage ?? 0) * RATE > lifeMax * share,
  [Kind.BuffTrigger]: (fighter, [type = 0]) => count(fighter, type) > 0,
  [Kind.SignNum]: (fighter, [type = 0, least = 1]) => count(fighter, type) >= least,
};

/** Whether all conditions hold for a fighter, at a moment or in general. Unknown ones never hold. */
export function checkConditions(
  conditions: readonly Condition[], fighter: Fighter, battle: Battlefield, moment?: Kind, event?: SkillEvent,
): boolean {
  return conditions.every(([type, ...args]) => {
    const rule = (type === moment && moments[type]) || states[type];
    return !!rule?.(fighter, args, battle, event);
  });
}
