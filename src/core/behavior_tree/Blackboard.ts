import { Component } from "@/engine/Component";
import { ExpressionParser } from "@/extension/utils/ExpressionParser";
import type { Vec3 } from "@/extension/utils/PosUtils";
import type { EffectManager } from "@/module/battle/effect/EffectManager";
import type { BattleEntityData } from "@/module/battle/vos/BattleEntityData";
import type { BattleResVo } from "@/module/battle/vos/BattleResVo";
import { BattleCampPosType, DirectionType } from "@/rules/battle/BattleClientDef";
import type { BehaviorTree } from "./BehaviorTree";
import type { BaseBtNodeParser } from "./BtNode";

/** Gives tree nodes access to their scene. Scenes override what they support, and keep neutral results for the rest. */
export abstract class Blackboard extends Component {
  /** Runs the trees of this scene. */
  runner: BehaviorTree | undefined;
  effectMgr: EffectManager | null = null;
  protected readonly expressions = new ExpressionParser();
  private readonly sharedData = new Map<string, unknown>();
  private timeScale = 1;

  // Entities

  getEntityData(_entityId: number): BattleEntityData | undefined {
    return undefined;
  }

  /** Returns a copy, in `_out` or in a vector that the caller gives back to `PosUtils`. */
  getEntityPos(_entityId: number, _out?: Vec3): Vec3 | undefined {
    return undefined;
  }

  /** The place to which the entity returns after its actions. */
  getEntityInitPos(_entityId: number, _out?: Vec3): Vec3 | undefined {
    return undefined;
  }

  setEntityPos(_entityId: number, _pos: Vec3): void {}

  getEnitiyScale(_entityId: number): number {
    return 1;
  }

  /** The entity's side of the screen. */
  getEntityCampPosType(_entityId: number): BattleCampPosType {
    return BattleCampPosType.None;
  }

  /** Returns the direction of its opponents. */
  getEntityFacing(entityId: number): DirectionType {
    return this.getEntityCampPosType(entityId) === BattleCampPosType.Left ? DirectionType.Front : DirectionType.Back;
  }

  getEntityLife(_entityId: number): number {
    return 0;
  }

  // Appearance of entities

  setEntityVisible(_entityId: number, _visible: boolean): void {}
  setEntityEnable(_entityId: number, _enable: boolean): void {}
  setEntityOpatity(_entityId: number, _opacity: number): void {}
  setEntityDirection(_entityId: number, _direction: DirectionType): void {}
  playAction(_entityId: number, _action: string, _loop = false, _force = false, _speed = 1): void {}
  yellSkill(_entityId: number, _skillId: number): void {}

  // Events of a battle

  /** Shows and applies a result, up to `_part` of it if it comes in several blows. Returns false if that is already done. */
  executeRes(_result: BattleResVo, _part = 1): boolean {
    return false;
  }
  onEnitityBeiginAction(_entityId: number): void {}
  onEnitityEndAction(): void {}
  startRecordHit(_entityId: number, _skillId: number): void {}
  finishRecordHit(): void {}
  playSound(_name: string): void {}

  // Scene and camera

  getSceneBgPos(): Vec3 {
    return { x: 0, y: 0, z: 0 };
  }

  setScenePos(_pos: Vec3): void {}
  shakeCamera(_strength: number, _seconds: number, _times = 0, _delay = 0): void {}
  playCameraAnimation(_name: string): void {}
  focusEntites(_entityIds: readonly number[]): void {}

  getBattleRound(): number {
    return 0;
  }

  setBattleRound(_round: number): void {}
  playBattleStart(): void {}
  playBattleEnd(): void {}

  /** Whether the scene stands still for a moment. */
  get isHeld(): boolean {
    return false;
  }

  /** Stops the scene for a moment, to stress a heavy blow. */
  hold(_seconds: number): void {}
  /** Highlights an entity for some seconds. */
  spotlight(_entityId: number, _seconds: number): void {}

  /** Speed factor of all presentations. */
  getTimeScale(): number {
    return this.timeScale;
  }

  setTimeScale(scale: number): void {
    this.timeScale = scale;
  }

  /** Plays a tree in parallel to all others. */
  addSyncRun(parser: BaseBtNodeParser): void {
    this.runner?.addSyncRun(parser);
  }

  // Data shared by nodes

  writeStringData(key: string, value: unknown): void {
    this.sharedData.set(key, value);
  }

  readStringData(key: string): unknown {
    return this.sharedData.get(key);
  }

  clear(): void {
    this.sharedData.clear();
  }

  /** Returns the value of a formula, or undefined if it's invalid. */
  doExpress(expression: string, variables: Readonly<Record<string, unknown>> = {}): unknown {
    for (const [name, value] of Object.entries(variables)) this.expressions.addVariable(name, value);
    try {
      return this.expressions.run(expression);
    } catch (error) {
      this.logError(expression, error);
      return undefined;
    } finally {
      for (const name of Object.keys(variables)) this.expressions.removeVariable(name);
    }
  }
}
