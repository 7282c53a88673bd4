import type { Blackboard } from "@/core/behavior_tree/Blackboard";
import type { List } from "@/extension/basecore/List";
import type { Vec3 } from "@/extension/utils/PosUtils";
import { sideOf } from "@/rules/battle/entityId";
import type { BattleResVo } from "../vos/BattleResVo";

/** Places in the scene, relative to a node and its results. */
export enum EffectPositionBtType {
  /** Feet and body of the caster. */
  Source, SourceBody,
  /** Feet and body of each target. */
  Target, TargetBody,
  /** On the ground: the middle of all targets, of the opposing side, and of the scene. */
  Targets, Foes, Center,
}

/** Which results a node uses. */
export enum ResultSideBtType { All, Foes, Friends }

/** The middle of a side. */
const SIDE = { x: 205, y: -140 };

/** Height of the body's middle above the feet. */
const BODY = 68;

const isFriend = ({ skill, target }: BattleResVo): boolean => sideOf(skill.sourceId) === sideOf(target.entityId);

export const BehaviorTreeUtils = {
  inSameBattle: (res: BattleResVo | undefined, other: BattleResVo): boolean => !!res && res.battleUUID === other.battleUUID,

  /** Whether the result comes from the effect `id`; 0 stands for any. */
  isEffectIDEnabled: (_blackboard: Blackboard, { skill }: BattleResVo, id: number): boolean => !id || skill.effectId === id,

  /** Returns the results of effects. The first result of a cast isn't one: it only tells that the cast began. */
  resultsOf(results: List<BattleResVo>, side: ResultSideBtType): BattleResVo[] {
    const effectResults = results.getArray().filter(({ skill }) => skill.effectId);
    if (side === ResultSideBtType.All) return effectResults;
    const wantsFriends = side === ResultSideBtType.Friends;
    return effectResults.filter((result) => isFriend(result) === wantsFriends);
  },

  feetOf(blackboard: Blackboard, id: number): Vec3 {
    const { x, y } = blackboard.getEntityPos(id, { x: 0, y: 0, z: 0 }) ?? { x: 0, y: 0 };
    return { x, y, z: 0 };
  },

  /** Returns the middle of an entity's body. */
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
