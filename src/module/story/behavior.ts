import { type ActionBtNodeParser, BaseActionBtNodeVo, type TimedAction } from "@/core/behavior_tree/actions";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { DirectionType } from "@/rules/battle/BattleClientDef";
import type { StoryBlackboard } from "./StoryBlackboard";

/** Seconds that the stage takes to darken, and to clear. */
const CURTAIN = 0.25;
/** Blackboard key for the index of the player's last answer. */
const ANSWER = "story_option";
const RUN = "paobu";
const IDLE = "daiji";

const blackboardOf = (node: ActionBtNodeParser): StoryBlackboard => node.blackboard as StoryBlackboard;

/** Calls `place` with the elapsed share of the time, up to 1. */
function over(seconds: number, place: (ratio: number) => void, stop?: () => void): TimedAction {
  let time = 0;
  const advance = (dt: number): boolean => {
    time += dt;
    const ratio = seconds > 0 ? Math.min(time / seconds, 1) : 1;
    place(ratio);
    return ratio === 1;
  };
  return { advance, stop };
}

/** Lasts until `show` has called back. */
function untilDone(show: (done: () => void) => void): TimedAction {
  let isDone = false;
  show(() => {
    isDone = true;
  });
  return { advance: () => isDone };
}

@RefClass
export class SStoryStartBtNodeVo extends BaseActionBtNodeVo {
  override act(node: ActionBtNodeParser): number {
    blackboardOf(node).startPlay();
    return CURTAIN;
  }
}

@RefClass
export class SStoryEndBtNodeVo extends BaseActionBtNodeVo {
  override act(node: ActionBtNodeParser): number {
    blackboardOf(node).endPlay();
    return CURTAIN;
  }
}

/** A node for a role, given by the code of its appearance; 0 is the player. */
export abstract class BaseRoleBtNodeVo extends BaseActionBtNodeVo {
  Role = 0;
}

@RefClass
export class SCreateRoleBtNodeVo extends BaseRoleBtNodeVo {
  X = 0;
  Y = 0;
  Direction = DirectionType.Front;
  Scale = 1;

  override act(node: ActionBtNodeParser): void {
    const { Role, X, Y, Direction, Scale } = this;
    blackboardOf(node).hud?.addRole(Role, X, Y, Direction, Scale);
  }
}

@RefClass
export class SRemoveRoleBtNodeVo extends BaseRoleBtNodeVo {
  override act(node: ActionBtNodeParser): void {
    blackboardOf(node).removeRole(this.Role);
  }
}

/** Runs to a place. */
@RefClass
export class SMoveBtNodeVo extends BaseRoleBtNodeVo {
  X = 0;
  Y = 0;
  /** Units a second. */
  Speed = 320;

  override act(node: ActionBtNodeParser): TimedAction | void {
    const role = blackboardOf(node).hud?.getRole(this.Role);
    if (!role) return;
    const { X, Y, Speed } = this;
    const { x, y } = role.node;
    if (X !== x) role.isFlipX = X < x;
    role.playAction(RUN);
    const place = (ratio: number): void => role.node.setPosition(x + (X - x) * ratio, y + (Y - y) * ratio);
    return over(Math.hypot(X - x, Y - y) / Speed, place, () => role.playAction(IDLE));
  }
}

@RefClass
export class STeleportBtNodeVo extends BaseRoleBtNodeVo {
  X = 0;
  Y = 0;

  override act(node: ActionBtNodeParser): void {
    blackboardOf(node).hud?.getRole(this.Role)?.node.setPosition(this.X, this.Y);
  }
}

@RefClass
export class STurnAroundBtNodeVo extends BaseRoleBtNodeVo {
  Direction = DirectionType.Front;

  override act(node: ActionBtNodeParser): void {
    const role = blackboardOf(node).hud?.getRole(this.Role);
    if (role) role.isFlipX = this.Direction === DirectionType.Back;
  }
}

@RefClass
export class SPlayActionBtNodeVo extends BaseRoleBtNodeVo {
  Action = "";
  /** Repeats the action. */
  Loop = false;
  /** Keeps the last pose instead of standing up again. */
  Stay = false;

  override act(node: ActionBtNodeParser): TimedAction | void {
    const role = blackboardOf(node).hud?.getRole(this.Role);
    if (!role) return;
    if (this.Loop) return role.playAction(this.Action);
    return untilDone((done) => role.playOnceAction(this.Action, done, !this.Stay));
  }
}

@RefClass
export class SSetVisibleBtNodeVo extends BaseRoleBtNodeVo {
  Visible = true;

  override act(node: ActionBtNodeParser): void {
    const role = blackboardOf(node).hud?.getRole(this.Role);
    if (role) role.node.culled = !this.Visible;
  }
}

/** Says a line in the talk box, which the player passes with a tap. */
@RefClass
export class SDialogueBtNodeVo extends BaseRoleBtNodeVo {
  /** A `StorySubLO` row. */
  Line = 0;
  /** Lines that replace `Line`, by the player's last answer. */
  Options: number[] = [];

  override act(node: ActionBtNodeParser): TimedAction {
    const stage = blackboardOf(node);
    const line = this.Options[Number(stage.readStringData(ANSWER))] ?? this.Line;
    return untilDone((done) => stage.showDialogue(line, this.Role, [], done));
  }
}

/** Says a line in a speech bubble over the role. */
@RefClass
export class STalkBtNodeVo extends BaseRoleBtNodeVo {
  Line = 0;
  Duration = 2;

  override act(node: ActionBtNodeParser): TimedAction {
    const hide = blackboardOf(node).hud?.talk(this.Role, this.Line);
    return over(this.Duration, () => {}, hide);
  }
}

/** Lets the player choose an answer, and stores its index. */
@RefClass
export class SOptBtNodeVo extends BaseRoleBtNodeVo {
  Line = 0;
  Options: number[] = [];

  override act(node: ActionBtNodeParser): TimedAction {
    const { Line, Role, Options } = this;
    const stage = blackboardOf(node);
    return untilDone((done) =>
      stage.showDialogue(Line, Role, Options, (option) => {
        stage.writeStringData(ANSWER, option);
        done();
      }),
    );
  }
}

/** Moves the camera to a position, at once or over some seconds. */
@RefClass
export class SCameraMoveBtNodeVo extends BaseActionBtNodeVo {
  X = 0;
  Y = 0;
  Duration = 0;

  override act(node: ActionBtNodeParser): TimedAction {
    const stage = blackboardOf(node);
    const { x, y } = stage.focus;
    return over(this.Duration, (ratio) => stage.lookAt(x + (this.X - x) * ratio, y + (this.Y - y) * ratio));
  }
}

@RefClass
export class SCameraForceBtNodeVo extends SCameraMoveBtNodeVo {}

@RefClass
export class SCameraScaleBtNodeVo extends BaseActionBtNodeVo {
  Scale = 1;
  Duration = 0;

  override act(node: ActionBtNodeParser): TimedAction {
    const stage = blackboardOf(node);
    const { zoom } = stage;
    return over(this.Duration, (ratio) => (stage.zoom = zoom + (this.Scale - zoom) * ratio));
  }
}

@RefClass
export class SCameraShakeBtNodeVo extends BaseActionBtNodeVo {
  Strength = 10;
  Duration = 0.4;

  override act(node: ActionBtNodeParser): void {
    blackboardOf(node).camera?.shakeCamera(this.Strength, this.Duration);
  }
}

@RefClass
export class SCameraStartFollowBtNodeVo extends BaseRoleBtNodeVo {
  override act(node: ActionBtNodeParser): void {
    blackboardOf(node).followedRole = this.Role;
  }
}

@RefClass
export class SCameraStopFollowBtNodeVo extends BaseActionBtNodeVo {
  override act(node: ActionBtNodeParser): void {
    blackboardOf(node).followedRole = undefined;
  }
}
