import type { Blackboard } from "@/core/behavior_tree/Blackboard";
import type { List } from "@/extension/basecore/List";
import type { Vec3 } from "@/extension/utils/PosUtils";
import type { BattleResVo } from "../vos/BattleResVo";

/** Places of a scene, seen from a node and the results that it shows. */
export enum EffectPositionBtType {
  /** At the feet and at the body of the one who acts. */
  Source, SourceBody,
  /** At those of each one who is hit. */
  Target, TargetBody,
  /** On the ground amid all who are hit, amid the opponents' side, and amid the scene. */
  Targets, Foes, Center,
}

/** Which of the results a node is about. */
export enum ResultSideBtType { All, Foes, Friends }

/** The middle of a side. */
const SIDE = { x: 205, y: -140 };

/** Above the feet. */
const BODY = 68;

const isFriend = ({ skill, target }: BattleResVo): boolean => skill.sourceId < 2000 === target.entityId < 2000;

export const BehaviorTreeUtils = {
  inSameBattle: (res: BattleResVo | undefined, other: BattleResVo): boolean => !!res && res.battleUUID === other.battleUUID,

  /** Without an id every effect will do. */
  isEffectIDEnabled: (_blackboard: Blackboard, { skill }: BattleResVo, id: number): boolean => !id || skill.effectId === id,

  /** The results that effects have brought; the first one of a cast only tells that it began. */
  resultsOf: (results: List<BattleResVo>, side: ResultSideBtType): BattleResVo[] =>
    results
      .getArray()
      .filter((one) => one.skill.effectId && (side === ResultSideBtType.All || isFriend(one) === (side === ResultSideBtType.Friends))),

  feetOf(blackboard: Blackboard, id: number): Vec3 {
    const { x, y } = blackboard.getEntityPos(id, { x: 0, y: 0, z: 0 }) ?? { x: 0, y: 0 };
    return { x, y, z: 0 };
  },

  /** The middle of an entity's body. */
  bodyOf(blackboard: Blackboard, id: number): Vec3 {
    const pos = BehaviorTreeUtils.feetOf(blackboard, id);
    return { ...pos, y: pos.y + BODY * blackboard.getEnitiyScale(id) };
  },

  placesOf(blackboard: Blackboard, where: EffectPositionBtType, sourceId: number, results: readonly BattleResVo[]): Vec3[] {
    const targets = [...new Set(results.map(({ target }) => target.entityId))];
    switch (where) {
      case EffectPositionBtType.Source: return [BehaviorTreeUtils.feetOf(blackboard, sourceId)];
      case EffectPositionBtType.SourceBody: return [BehaviorTreeUtils.bodyOf(blackboard, sourceId)];
      case EffectPositionBtType.Target: return targets.map((id) => BehaviorTreeUtils.feetOf(blackboard, id));
      case EffectPositionBtType.TargetBody: return targets.map((id) => BehaviorTreeUtils.bodyOf(blackboard, id));
      case EffectPositionBtType.Targets:
        return targets.length ? [middle(targets.map((id) => BehaviorTreeUtils.feetOf(blackboard, id)))] : [];
      case EffectPositionBtType.Foes: return [{ x: SIDE.x * blackboard.getEntityFacing(sourceId), y: SIDE.y, z: 0 }];
      case EffectPositionBtType.Center: return [{ x: 0, y: SIDE.y, z: 0 }];
    }
  },
};

const middle = (places: readonly Vec3[]): Vec3 => {
  const sum = places.reduce((a, b) => ({ x: a.x + b.x, y: a.y + b.y, z: 0 }));
  return { x: sum.x / places.length, y: sum.y / places.length, z: 0 };
};
