import type { BattleRes, BattleUserCmdResVo } from "@/rules/battle/IBattleAgency";
import { BattleBaseResVo } from "./BattleBaseResVo";

/** What a result comes from. Decides how it's shown. */
export enum BattleResTypes { Skill, SkillAI, Buff, Unknown, Cmd }

/** The action that a result comes from. */
export interface BattleSkillResVo {
  sourceId: number;
  skillId: number;
  effectId: number;
}

/** One result of the server or of the client's simulation, to be presented. */
export class BattleResVo {
  resType: BattleResTypes;
  /** Empty if `isSham`. */
  battleUUID = "";
  /** Triggered by an event instead of the entity's own action. */
  isEventRes = false;
  /** Shown, but changes nothing. */
  isSham = false;
  cmdVo: BattleUserCmdResVo | undefined;
  readonly skill: BattleSkillResVo;
  readonly target: BattleBaseResVo;

  constructor(
    res: BattleRes,
    readonly id = 0,
  ) {
    const { sourceId = 0, skillId = 0, effectId = 0 } = res;
    this.skill = { sourceId, skillId, effectId };
    this.target = new BattleBaseResVo(res);
    const { buffAdd, buffRemove, buffAccount } = this.target;
    if (skillId) this.resType = BattleResTypes.Skill;
    else this.resType = buffAdd || buffRemove || buffAccount ? BattleResTypes.Buff : BattleResTypes.Unknown;
  }

  clone(): BattleResVo {
    const { skill, target, cmdVo, resType, battleUUID, isEventRes, isSham } = this;
    const copy = new BattleResVo({}, this.id);
    const touchPos = cmdVo?.touchPos && { ...cmdVo.touchPos };
    return Object.assign(copy, {
      resType, battleUUID, isEventRes, isSham,
      skill: { ...skill }, target: target.clone(), cmdVo: cmdVo && { ...cmdVo, touchPos },
    });
  }
}
