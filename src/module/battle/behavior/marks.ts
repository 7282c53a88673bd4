import { type ActionBtNodeParser, BaseActionBtNodeVo, PlayActionBtNodeVo, WaitBtNodeVo } from "@/core/behavior_tree/actions";
import { node } from "@/core/behavior_tree/BtNode";
import { SequenceBtNodeVo } from "@/core/behavior_tree/composites";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { BattleBlackboard } from "../BattleBlackboard";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import { BehaviorTreeUtils } from "../utils/BehaviorTreeUtils";
import { BulletImmediatelyBtNodeVo } from "./bullets";

@RefClass
export class RoundStartBtNodeVo extends BaseActionBtNodeVo {
  Round = 0;

  override act({ blackboard }: ActionBtNodeParser): void {
    blackboard.setBattleRound(this.Round);
  }
}

@RefClass
export class RoundFinishBtNodeVo extends BaseActionBtNodeVo {
  /** Seconds before the next round. */
  Pause = 0;

  override act(): number {
    return this.Pause;
  }
}

/** Applies the caster's own result first: the cost of the cast. */
@RefClass
export class EntityStartBtNodeVo extends BaseActionBtNodeVo {
  entityID = 0;

  override act(node: ActionBtNodeParser): void {
    const { blackboard } = node;
    blackboard.onEnitityBeiginAction(this.entityID);
    // Results of a skill's effects name the effect, too.
    const casterResult = node.getSkillVos().getArray().find(({ skill }) => skill.skillId && !skill.effectId);
    if (casterResult) blackboard.executeRes(casterResult);
  }
}

@RefClass
export class EntityEndBtNodeVo extends BaseActionBtNodeVo {
  entityID = 0;

  override act({ blackboard }: ActionBtNodeParser): void {
    blackboard.onEnitityEndAction();
  }
}

/** Announces the start of the battle. */
@RefClass
export class BattleReadyBtNodeVo extends BaseActionBtNodeVo {
  Duration = 0.6;

  override act({ blackboard }: ActionBtNodeParser): number {
    blackboard.playBattleStart();
    return this.Duration;
  }
}

/** Applies what is left of the results, and tells the simulation that it may go on. */
@RefClass
export class BattleSkillPlayDoneBtNodeVo extends BaseActionBtNodeVo {
  /** Whether the simulation waits for it. */
  IsAction = true;

  override act(node: ActionBtNodeParser): void {
    const blackboard = node.blackboard as BattleBlackboard;
    const results = node.getSkillVos();
    for (const result of results) {
      const { entityId, value, buffAdd } = result.target;
      if (!blackboard.executeRes(result) || value <= 0 || buffAdd) continue;
      blackboard.effectMgr?.add(BattlePathUtils.getSkillEffectPath("heal"), BehaviorTreeUtils.feetOf(blackboard, entityId));
    }
    const first = results.get(0);
    if (first && this.IsAction) blackboard.onSkillDone(first.skill.sourceId, first.skill.skillId);
  }
}

/** Succeeds when one of the results comes from one of the effects. */
@RefClass
export class HasSkillEffectVo extends BaseActionBtNodeVo {
  /** Comma-separated ids. */
  SkillEffect = "";

  override act(node: ActionBtNodeParser): boolean {
    const ids = this.SkillEffect.split(",").filter(Boolean).map(Number);
    const effectResults = node.getSkillVos().getArray().filter(({ skill }) => skill.effectId);
    return effectResults.some((result) => ids.some((id) => BehaviorTreeUtils.isEffectIDEnabled(node.blackboard, result, id)));
  }
}

/** Stands in for a skill whose presentation is missing. */
@RefClass
export class SkillMissingBtNodeVo extends SequenceBtNodeVo {
  override Children = [
    node(PlayActionBtNodeVo, { Action: "gongji" }), node(WaitBtNodeVo, { Duration: 0.3 }), node(BulletImmediatelyBtNodeVo),
  ];
}
