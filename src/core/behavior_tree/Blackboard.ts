import { Component } from "@/engine/Component";
import { ExpressionParser } from "@/extension/utils/ExpressionParser";
import type { Vec3 } from "@/extension/utils/PosUtils";
import type { EffectManager } from "@/module/battle/effect/EffectManager";
import type { BattleEntityData } from "@/module/battle/vos/BattleEntityData";
import type { BattleResVo } from "@/module/battle/vos/BattleResVo";
import { BattleCampPosType, DirectionType } from "@/rules/battle/BattleClientDef";
import type { BehaviorTree } from "./BehaviorTree";
import type { BaseBtNodeParser } from "./BtNode";

/**
 * What the nodes of a tree know and change of the scene that they play in. A scene answers what it has; for the rest
 * these neutral answers stand.
 */
export abstract class Blackboard extends Component {
  /** Runs the trees of this scene. */
  runner: BehaviorTree | undefined;
  effectMgr: EffectManager | null = null;
  protected readonly expressions = new ExpressionParser();
  private readonly scratch = new Map<string, unknown>();
  private timeScale = 1;

  // Who and where

  /** The entity's record. */
  getEntityData(_entityId: number): BattleEntityData | undefined {
    return undefined;
  }

  /** A copy, in `out` or in a vector that the caller gives back to `PosUtils`. */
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

  /** Which way its opponents stand. */
  getEntityFacing(entityId: number): DirectionType {
    return this.getEntityCampPosType(entityId) === BattleCampPosType.Left ? DirectionType.Front : DirectionType.Back;
  }

  getEntityLife(_entityId: number): number {
    return 0;
  }

  // Entities' looks

  setEntityVisible(_entityId: number, _visible: boolean): void {}
  setEntityEnable(_entityId: number, _enable: boolean): void {}
  setEntityOpatity(_entityId: number, _opacity: number): void {}
  setEntityDirection(_entityId: number, _direction: DirectionType): void {}
  playAction(_entityId: number, _action: string, _loop = false, _force = false, _speed = 1): void {}
  yellSkill(_entityId: number, _skillId: number): void {}

  // What happens

  /**
   * Shows a result and lets it count, up to a part of it when it comes in several blows. False when it has counted so far
   * already.
   */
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

  /** Nothing moves on for a moment. */
  get isHeld(): boolean {
    return false;
  }

  /** Holds the scene for a moment, so that a heavy blow is felt. */
  hold(_seconds: number): void {}
  /** Sets an entity apart from all others for some seconds. */
  spotlight(_entityId: number, _seconds: number): void {}

  /** Presentations run so many times as fast as written. */
  getTimeScale(): number {
    return this.timeScale;
  }

  setTimeScale(scale: number): void {
    this.timeScale = scale;
  }

  /** Plays a tree beside all others. */
  addSyncRun(parser: BaseBtNodeParser): void {
    this.runner?.addSyncRun(parser);
  }

  // What nodes tell each other

  writeStringData(key: string, value: unknown): void {
    this.scratch.set(key, value);
  }

  readStringData(key: string): unknown {
    return this.scratch.get(key);
  }

  clear(): void {
    this.scratch.clear();
  }

  /** The value of a formula; none when it can't be read. */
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
