import { type ActionBtNodeParser, BaseActionBtNodeVo, BaseEntityBtNodeVo, type Going } from "@/core/behavior_tree/actions";
import type { Blackboard } from "@/core/behavior_tree/Blackboard";
import { SyncRunBtNodeVo } from "@/core/behavior_tree/decorators";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Mathf } from "@/extension/utils/Mathf";
import type { BattleBlackboard } from "../BattleBlackboard";
import { type BaseMotion, MotionEventTypes, ParabolicMotion, TweenMotion, UniformlinearMotion } from "../effect/motions";
import { BehaviorTreeUtils, EffectPositionBtType as Place, ResultSideBtType as Side } from "../utils/BehaviorTreeUtils";

/** Between the feet of two who fight. */
const REACH = 95;
/** From a place beyond the edge of the screen to one in the formation. */
const ENTRY = 420;
/** Who stands there is still seen. */
const EDGE = 320;
const RUN = "paobu";
/** How much the scene shakes when a boss comes to a halt. */
const BOSS_STEP = 8;

/** Moves an entity; whoever sets it moving again ends this move. */
export function moving(blackboard: Blackboard, motion: BaseMotion): Going {
  const key = `motion${String(motion.key)}`;
  blackboard.writeStringData(key, motion);
  motion.addListener(MotionEventTypes.Update, (_event, [id, pos]) => blackboard.setEntityPos(id, pos));
  return { advance: (dt) => blackboard.readStringData(key) !== motion || motion.advance(dt) };
}

/** Runs until the motion ends, and rests there. */
function running(blackboard: Blackboard, motion: BaseMotion): Going {
  const id = Number(motion.key);
  blackboard.playAction(id, RUN, true);
  motion.addListener(MotionEventTypes.Complete, () => blackboard.playAction(id, "daiji", true));
  return moving(blackboard, motion);
}

const feet = (blackboard: Blackboard, id: number) => blackboard.getEntityPos(id, { x: 0, y: 0, z: 0 });
const home = (blackboard: Blackboard, id: number, out = { x: 0, y: 0, z: 0 }) => blackboard.getEntityInitPos(id, out);

/** Takes the one who acts to within reach of a place. With nobody to go to it fails, and what would follow is left out. */
@RefClass
export class MoveToBtNodeVo extends BaseActionBtNodeVo {
  To = Place.Target;
  Duration = 0.16;
  /** Jumps so high. */
  Height = 0;
  /** Stops so far before the place. */
  Distance = REACH;
  /** What the model plays on the way; none to leave it as it is. */
  Action = RUN;

  override act(node: ActionBtNodeParser): Going | false {
    const { blackboard, sourceId } = node;
    const { To, Duration, Height, Action, Distance } = this;
    const from = feet(blackboard, sourceId);
    const foes = BehaviorTreeUtils.resultsOf(node.getSkillVos(), Side.Foes);
    const [place] = BehaviorTreeUtils.placesOf(blackboard, To, sourceId, foes);
    if (!from || !place) return false;
    // Whoever is on his way back will be there.
    if (To === Place.Target) home(blackboard, foes[0]!.target.entityId, place);
    const to = { ...place, x: Mathf.clamp(place.x - Distance * blackboard.getEntityFacing(sourceId), -EDGE, EDGE) };
    if (Action) blackboard.playAction(sourceId, Action, true);
    return moving(
      blackboard,
      Height ? new ParabolicMotion(sourceId, from, to, Duration, Height) : new TweenMotion(sourceId, from, to, Duration),
    );
  }

  override getCostTime(): number {
    return this.Duration;
  }
}

/** Takes the one who acts back to his place. */
@RefClass
export class MoveBackBtNodeVo extends BaseActionBtNodeVo {
  /** Units a second. */
  Speed = 0;

  override act({ blackboard, sourceId }: ActionBtNodeParser): Going | void {
    const from = feet(blackboard, sourceId);
    const to = home(blackboard, sourceId);
    if (!from || !to || (from.x === to.x && from.y === to.y)) return;
    return running(blackboard, new UniformlinearMotion(sourceId, from, to, this.Speed));
  }
}

/** Lets the next skill begin while its child goes on. */
@RefClass
export class PlayNextSkillBtNodeVo extends SyncRunBtNodeVo {}

/** Brings those whom a skill calls onto the field. */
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
  /** Who walks in; the others stand there already. */
  Entities: number[] = [];
  Speed = 700;
  /** How far the scene moves. */
  Scroll = 0;

  override act({ blackboard }: ActionBtNodeParser): Going {
    const moves = this.Entities.map((id) => {
      const to = home(blackboard, id) ?? { x: 0, y: 0, z: 0 };
      const from = { ...to, x: to.x - ENTRY * blackboard.getEntityFacing(id) };
      blackboard.setEntityPos(id, from);
      const motion = new UniformlinearMotion(id, from, to, this.Speed);
      const size = blackboard.getEnitiyScale(id);
      if (size > 1) motion.addListener(MotionEventTypes.Complete, () => blackboard.shakeCamera(BOSS_STEP * size, 0.4));
      return running(blackboard, motion);
    });
    if (this.Scroll) {
      const to = blackboard.getSceneBgPos();
      const scene = new UniformlinearMotion(undefined, { ...to, x: to.x + this.Scroll }, to, (this.Scroll / ENTRY) * this.Speed);
      scene.addListener(MotionEventTypes.Update, (_event, [, pos]) => blackboard.setScenePos(pos));
      moves.push(scene);
    }
    return { advance: (dt) => moves.map((move) => move.advance(dt)).every(Boolean) };
  }
}
