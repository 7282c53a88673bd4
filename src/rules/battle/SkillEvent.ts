import { BattleAIDamageType } from "./BattleClientDef";

/** Data of an action or a hit. Buffs may change the damage before it's dealt. */
export class SkillEvent {
  sourceID = 0;
  skillID = 0;
  damageType = BattleAIDamageType.NONE;
  /** Damage before buffs. */
  initDamage = 0;
  damage = 0;
  /** Additional targets of each effect. */
  extendTargetNum = 0;
  /** Bit set, by `EEffectStatus_Battle_Enum`. */
  status = 0;
  /** Damage absorbed by shields. */
  shield = 0;

  init(damageType: BattleAIDamageType, damage: number): this {
    this.sourceID = this.skillID = this.extendTargetNum = this.status = this.shield = 0;
    this.damageType = damageType;
    this.initDamage = this.damage = damage;
    return this;
  }
}
