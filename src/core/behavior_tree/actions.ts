import { RefClass } from "@/extension/basecore/ClassUtils";
import { DirectionType } from "@/rules/battle/BattleClientDef";
import { BaseBtNodeParser, BaseBtNodeVo } from "./BtNode";

/** An action that takes time, such as a motion or a bullet. */
export interface TimedAction {
  /** Returns true once it's over. */
  advance(dt: number): boolean;
  /** Called at the end, even if it was stopped early. */
  stop?(): void;
}

/** Changes one thing in the scene, or checks it. */
export abstract class BaseActionBtNodeVo extends BaseBtNodeVo {
  get parser(): new () => BaseBtNodeParser {
    return ActionBtNodeParser;
  }

  /** Returns the seconds that it takes, or an action that takes time. False means that it failed. */
  abstract act(node: ActionBtNodeParser): TimedAction | number | boolean | void;

  /** Planned duration in seconds. */
  getCostTime(): number {
    return 0;
  }
}

export class ActionBtNodeParser extends BaseBtNodeParser<BaseActionBtNodeVo> {
  private remainingSeconds = 0;
  private timedAction: TimedAction | undefined;

  /** The fighter who acts. */
  get sourceId(): number {
    return this.getSkillVos().get(0)?.skill.sourceId ?? 0;
  }

  override getCostTime(): number {
    return this._data.getCostTime();
  }

  override onUpdate(dt: number): void {
    const isOver = this.timedAction ? this.timedAction.advance(dt) : this.wait(dt);
    if (isOver) this.finish();
  }

  protected override begin(): void {
    const outcome = this._data.act(this);
    if (typeof outcome === "object") this.timedAction = outcome;
    else if (typeof outcome === "number" && outcome > 0) this.remainingSeconds = outcome;
    else this.finish(outcome !== false);
  }

  protected override end(): void {
    this.timedAction?.stop?.();
    this.timedAction = undefined;
  }

  /** Returns true once the seconds that the action takes are over. */
  private wait(dt: number): boolean {
    this.remainingSeconds -= dt;
    return this.remainingSeconds <= 0;
  }
}

@RefClass
export class WaitBtNodeVo extends BaseActionBtNodeVo {
  Duration = 0;

  override act(): number {
    return this.Duration;
  }

  override getCostTime(): number {
    return this.Duration;
  }
}

/** Succeeds if the value that another node stored has the expected text. */
@RefClass
export class CheckBlackBoardStringDataBtNodeVo extends BaseActionBtNodeVo {
  Key = "";
  Value = "";

  override act({ blackboard }: ActionBtNodeParser): boolean {
    return String(blackboard.readStringData(this.Key) ?? "") === this.Value;
  }
}

@RefClass
export class PlaySoundBtNodeVo extends BaseActionBtNodeVo {
  Name = "";

  override act({ blackboard }: ActionBtNodeParser): void {
    blackboard.playSound(this.Name);
  }
}

@RefClass
export class SetTimeScaleBtNodeVo extends BaseActionBtNodeVo {
  Scale = 1;

  override act({ blackboard }: ActionBtNodeParser): void {
    blackboard.setTimeScale(this.Scale);
  }
}

@RefClass
export class CameraShakeBtNodeVo extends BaseActionBtNodeVo {
  /** In units of the scene. */
  Strength = 8;
  Duration = 0.25;

  override act({ blackboard }: ActionBtNodeParser): void {
    blackboard.shakeCamera(this.Strength, this.Duration);
  }
}

@RefClass
export class CameraAnimationVo extends BaseActionBtNodeVo {
  Name = "";

  override act({ blackboard }: ActionBtNodeParser): void {
    blackboard.playCameraAnimation(this.Name);
  }
}

/** Base of nodes that change fighters: those who are hit (`Targets`), or the one who acts. */
export abstract class BaseEntityBtNodeVo extends BaseActionBtNodeVo {
  Targets = false;

  override act(node: ActionBtNodeParser): void {
    for (const id of this.affectedIds(node)) this.change(node, id);
  }

  protected affectedIds(node: ActionBtNodeParser): Iterable<number> {
    if (!this.Targets) return [node.sourceId];
    const hits = node.getSkillVos().filter(({ skill }) => !!skill.effectId);
    return new Set(hits.map(({ target }) => target.entityId));
  }

  protected abstract change(node: ActionBtNodeParser, entityId: number): void;
}

@RefClass
export class PlayActionBtNodeVo extends BaseEntityBtNodeVo {
  Action = "";
  Loop = false;
  /** Factor of the animation's speed. */
  Pace = 1;

  protected override change({ blackboard }: ActionBtNodeParser, entityId: number): void {
    blackboard.playAction(entityId, this.Action, this.Loop, false, this.Pace);
  }
}

@RefClass
export class SetVisibleBtNodeVo extends BaseEntityBtNodeVo {
  Visible = true;

  protected override change({ blackboard }: ActionBtNodeParser, entityId: number): void {
    blackboard.setEntityVisible(entityId, this.Visible);
  }
}

@RefClass
export class SetOpacityBtNodeVo extends BaseEntityBtNodeVo {
  /** From 0 to 255. */
  Opacity = 255;

  protected override change({ blackboard }: ActionBtNodeParser, entityId: number): void {
    blackboard.setEntityOpatity(entityId, this.Opacity);
  }
}

/** Turns an entity to its opponents, or away from them. */
@RefClass
export class LookAtDirectionVo extends BaseEntityBtNodeVo {
  Direction = DirectionType.Front;

  protected override change({ blackboard }: ActionBtNodeParser, entityId: number): void {
    blackboard.setEntityDirection(entityId, this.Direction * blackboard.getEntityFacing(entityId));
  }
}

@RefClass
export class FocusEntityVo extends BaseEntityBtNodeVo {
  override act(node: ActionBtNodeParser): void {
    node.blackboard.focusEntites([...this.affectedIds(node)]);
  }

  protected override change(): void {}
}

/** Moves an entity back to its place, idle and visible. */
@RefClass
export class ResetEntityBtNodeVo extends BaseEntityBtNodeVo {
  protected override change({ blackboard }: ActionBtNodeParser, entityId: number): void {
    const home = blackboard.getEntityInitPos(entityId);
    if (home) blackboard.setEntityPos(entityId, home);
    blackboard.setEntityOpatity(entityId, 255);
    blackboard.setEntityVisible(entityId, true);
    blackboard.setEntityDirection(entityId, blackboard.getEntityFacing(entityId));
    blackboard.playAction(entityId, "daiji", true);
  }
}

/** Key of the cast whose hits are counted. */
const COUNTED_CAST = "counted_cast";

/** Starts or ends the hit counter of a cast. Doesn't end the counter of a later cast. */
@RefClass
export class RecordHitBtNodeVo extends BaseActionBtNodeVo {
  On = true;

  override act(node: ActionBtNodeParser): void {
    const { blackboard, sourceId } = node;
    const cast = node.getSkillVos();
    if (this.On) {
      blackboard.writeStringData(COUNTED_CAST, cast);
      blackboard.startRecordHit(sourceId, cast.get(0)?.skill.skillId ?? 0);
    } else if (blackboard.readStringData(COUNTED_CAST) === cast) blackboard.finishRecordHit();
  }
}
