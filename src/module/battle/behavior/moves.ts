import { type ActionBtNodeParser, BaseActionBtNodeVo, BaseEntityBtNodeVo, type TimedAction } from "@/core/behavior_tree/actions";
import type { Blackboard } from "@/core/behavior_tree/Blackboard";
import { SyncRunBtNodeVo } from "@/core/behavior_tree/decorators";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Mathf } from "@/extension/utils/Mathf";
import type { BattleBlackboard } from "../BattleBlackboard";
import { type BaseMotion, MotionEventTypes, ParabolicMotion, TweenMotion, UniformlinearMotion } from "../effect/motions";
import { BehaviorTreeUtils, EffectPositionBtType as Place, ResultSideBtType as Side } from "../utils/BehaviorTreeUtils";

/** Distance between two fighters' feet, in pixels. */
const REACH = 95;
/** Distance that fighters walk in from beyond the edge of the screen. */
const ENTRY = 420;
/** Greatest distance from the middle that is still in view. */
const EDGE = 320;
const RUN = "paobu";
/** How strongly the scene shakes when a boss arrives. */
const BOSS_STEP = 8;

/** Moves an entity, until another move of the same entity begins. */
export function moveEntity(blackboard: Blackboard, motion: BaseMotion): TimedAction {
  const key = `motion${String(motion.key)}`;
  blackboard.writeStringData(key, motion);
  motion.addListener(MotionEventTypes.Update, (_event, [id, pos]) => blackboard.setEntityPos(id, pos));
  return { advance: (dt) => blackboard.readStringData(key) !== motion || motion.advance(dt) };
}

/** Has an entity run, and rest at the end. */
function runEntity(blackboard: Blackboard, motion: BaseMotion): TimedAction {
  const id = Number(motion.key);
  blackboard.playAction(id, RUN, true);
  motion.addListener(MotionEventTypes.Complete, () => blackboard.playAction(id, "daiji", true));
  return moveEntity(blackboard, motion);
}

const positionOf = (blackboard: Blackboard, id: number) => blackboard.getEntityPos(id, { x: 0, y: 0, z: 0 });
const initialPositionOf = (blackboard: Blackboard, id: number, out = { x: 0, y: 0, z: 0 }) => blackboard.getEntityInitPos(id, out);

/** Moves the caster to within reach of a place. Fails without a target, which skips the rest of the sequence. */
@RefClass
export class MoveToBtNodeVo extends BaseActionBtNodeVo {
  To = Place.Target;
  Duration = 0.16;
  /** Height of the jump; 0 to run. */
  Height = 0;
  /** Distance to keep from the place. */
  Distance = REACH;
  /** Animation on the way; empty to leave it as it is. */
  Action = RUN;

  override act(node: ActionBtNodeParser): TimedAction | false {
    const { blackboard, sourceId } = node;
    const { To, Duration, Height, Action, Distance } = this;
    const from = positionOf(blackboard, sourceId);
    const foes = BehaviorTreeUtils.resultsOf(node.getSkillVos(), Side.Foes);
    const [place] = BehaviorTreeUtils.placesOf(blackboard, To, sourceId, foes);
    if (!from || !place) return false;
    // Aims at the target's own place, to which it may be returning.
    if (To === Place.Target) initialPositionOf(blackboard, foes[0]!.target.entityId, place);
    const to = { ...place, x: Mathf.clamp(place.x - Distance * blackboard.getEntityFacing(sourceId), -EDGE, EDGE) };
    if (Action) blackboard.playAction(sourceId, Action, true);
    return moveEntity(
      blackboard,
      Height ? new ParabolicMotion(sourceId, from, to, Duration, Height) : new TweenMotion(sourceId, from, to, Duration),
    );
  }

  override getCostTime(): number {
    return this.Duration;
  }
}

/** Moves the caster back to its place. */
@RefClass
export class MoveBackBtNodeVo extends BaseActionBtNodeVo {
  /** Pixels per second. */
  Speed = 0;

  override act({ blackboard, sourceId }: ActionBtNodeParser): TimedAction | void {
    const from = positionOf(blackboard, sourceId);
    const to = initialPositionOf(blackboard, sourceId);
    if (!from || !to || (from.x === to.x && from.y === to.y)) return;
    return runEntity(blackboard, new UniformlinearMotion(sourceId, from, to, this.Speed));
  }
}

/** Lets the next skill begin while its child goes on. */
@RefClass
export class PlayNextSkillBtNodeVo extends SyncRunBtNodeVo {}

/** Brings entities that a skill summons onto the field. */
@RefClass
export class CallEntityBtNodeVo extends BaseEntityBtNodeVo {
  override Targets = true;

  protected override change({ blackboard }: ActionBtNodeParser, entityId: number): void {
    (blackboard as BattleBlackboard).callEntity(entityId);
  }
}

/** The entities walk in from their sides of the screen while the scene moves on. */
@RefClass
export class BattleEnterActionBtNodeVo extends BaseActionBtNodeVo {
  /** Ids of the entities that walk in. */
  Entities: number[] = [];
  Speed = 700;
  /** How far the scene moves, in pixels. */
  Scroll = 0;

  override act({ blackboard }: ActionBtNodeParser): TimedAction {
    const moves = this.Entities.map((id) => {
      const to = initialPositionOf(blackboard, id) ?? { x: 0, y: 0, z: 0 };
      const from = { ...to, x: to.x - ENTRY * blackboard.getEntityFacing(id) };
      blackboard.setEntityPos(id, from);
      const motion = new UniformlinearMotion(id, from, to, this.Speed);
      const size = blackboard.getEnitiyScale(id);
      if (size > 1) motion.addListener(MotionEventTypes.Complete, () => blackboard.shakeCamera(BOSS_STEP * size, 0.4));
      return runEntity(blackboard, motion);
    });
    if (this.Scroll) {
      const to = blackboard.getSceneBgPos();
      const scene = new UniformlinearMotion(undefined, { ...to, x: to.x + this.Scroll }, to, (this.Scroll / ENTRY) * this.Speed);
      scene.addListener(MotionEventTypes.Update, (_event, [_key, pos]) => blackboard.setScenePos(pos));
      moves.push(scene);
    }
    return { advance: (dt) => moves.map((move) => move.advance(dt)).every(Boolean) };
  }
}
