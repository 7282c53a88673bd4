import { BattleAIDamageType } from "./BattleClientDef";

/** What goes with an action, and with each of its hits; buffs may change the damage before it lands. */
export class SkillEvent {
  sourceID = 0;
  skillID = 0;
  damageType = BattleAIDamageType.NONE;
  /** Before the buffs. */
  initDamage = 0;
  damage = 0;
  /** Targets that each effect of the action hits besides its own. */
  extendTargetNum = 0;
  /** Bits numbered by `EEffectStatus_Battle_Enum`. */
  status = 0;
  /** What shields have taken. */
  shield = 0;

  init(damageType: BattleAIDamageType, damage: number): this {
    this.sourceID = this.skillID = this.extendTargetNum = this.status = this.shield = 0;
    this.damageType = damageType;
    this.initDamage = this.damage = damage;
    return this;
  }
}
