import { type ActionBtNodeParser, BaseActionBtNodeVo } from "@/core/behavior_tree/actions";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BattlePosConfigType } from "@/rules/battle/BattleClientDef";
import type { BattleBlackboard } from "../BattleBlackboard";
import { EffectLayerBtType } from "../effect/BaseEffect";
import type { SkillEffect } from "../effect/BattleEffectPool";
import { YellSkillEffect } from "../effect/YellSkillEffect";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import { BehaviorTreeUtils, EffectPositionBtType as Place, ResultSideBtType as Side } from "../utils/BehaviorTreeUtils";

/** Shows an effect at a place, or at several. */
@RefClass
export class PlayEffectBtNodeVo extends BaseActionBtNodeVo {
  Effect = "";
  At = Place.TargetBody;
  Whom = Side.All;
  Layer = EffectLayerBtType.Effect;
  /** Offset, forwards and up. */
  X = 0;
  Y = 0;
  Scale = 1;
  Rotate = 0;
  Pace = 1;
  /** Seconds for which the effect loops and the node lasts. With 0 it plays once while the tree goes on. */
  Duration = 0;

  override act(node: ActionBtNodeParser) {
    const { blackboard, sourceId } = node;
    const { Effect, At, Whom, Layer, X, Y, Scale, Rotate, Pace, Duration } = this;
    const direction = blackboard.getEntityFacing(sourceId);
    const results = BehaviorTreeUtils.resultsOf(node.getSkillVos(), Whom);
    const look = { layer: Layer, direction, scale: Scale, angle: Rotate, configSpeedRate: Pace, isLoop: Duration > 0 };
    const effects: (SkillEffect | undefined)[] = BehaviorTreeUtils.placesOf(blackboard, At, sourceId, results).map(({ x, y }) =>
      blackboard.effectMgr?.add(BattlePathUtils.getSkillEffectPath(Effect), { x: x + X * direction, y: y + Y }, look),
    );
    if (!Duration) return;
    let remainingSeconds = Duration;
    return {
      advance(dt: number) {
        remainingSeconds -= dt;
        return remainingSeconds <= 0;
      },
      stop: () => effects.forEach((effect) => blackboard.effectMgr?.remove(effect)),
    };
  }

  override getCostTime(): number {
    return this.Duration;
  }
}

/** Height at which a skill's name shows: below the fighters, or above them on the main screen, which covers the rest. */
const CALL_OUT = { usual: -425, idle: 235 };

/** Calls out the name of the skill. */
@RefClass
export class PlayYellSkillBtNodeVo extends BaseActionBtNodeVo {
  Duration = 1.2;

  override act(node: ActionBtNodeParser): void {
    const { blackboard, sourceId } = node;
    const direction = blackboard.getEntityFacing(sourceId);
    const skillId = node.getSkillVos().get(0)?.skill.skillId ?? 0;
    blackboard.yellSkill(sourceId, skillId);
    blackboard.spotlight(sourceId, this.Duration);
    const isIdle = (blackboard as BattleBlackboard).battleData.posConfigType !== BattlePosConfigType.Normal;
    const edge = { x: -300 * direction, y: isIdle ? CALL_OUT.idle : CALL_OUT.usual };
    const look = { layer: EffectLayerBtType.Message, direction, scale: 1.25 };
    // Removes an earlier name, which would overlap.
    blackboard.effectMgr?.clear((effect) => effect instanceof YellSkillEffect && effect.direction === direction);
    const effect = blackboard.effectMgr?.add(BattlePathUtils.getSkillEffectPath("yell_skill"), edge, look, YellSkillEffect);
    if (!effect) return;
    const model = blackboard.getEntityData(sourceId)?.model ?? "";
    Object.assign(effect, { model, skillId, duration: this.Duration, timeScale: blackboard.getTimeScale() });
    effect.updateResState();
  }
}
