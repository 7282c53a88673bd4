import type { CameraController } from "@/component/CameraController";
import { Blackboard } from "@/core/behavior_tree/Blackboard";
import type { Node } from "@/engine/Node";
import type { Point } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { StoryHUD } from "./StoryHUD";

/** Gives the behaviour trees of a story access to its stage. */
@RefClass
export class StoryBlackboard extends Blackboard {
  hudNode: Node | null = null;
  camera: CameraController | null = null;
  /** Moves against the camera. */
  stage: Node | null = null;
  /** The role that the camera follows. */
  followedRole: number | undefined;
  focus: Point = { x: 0, y: 0 };

  get hud(): StoryHUD | null {
    return this.hudNode?.getComponent(StoryHUD) ?? null;
  }

  get zoom(): number {
    return this.stage?.scale ?? 1;
  }

  set zoom(scale: number) {
    if (this.stage) this.stage.scale = scale;
    this.lookAt(this.focus.x, this.focus.y);
  }

  override update(): void {
    const role = this.followedRole === undefined ? undefined : this.hud?.getRole(this.followedRole);
    if (role) this.lookAt(role.node.x, this.focus.y);
  }

  override onDestroy(): void {
    this.clear();
  }

  lookAt(x: number, y: number): void {
    this.focus = { x, y };
    this.stage?.setPosition(-x * this.zoom, -y * this.zoom);
  }

  startPlay(): void {
    this.hud?.playStage();
  }

  endPlay(): void {
    this.hud?.endStage();
  }

  /** Shows a line, and calls back with the chosen answer once the player has passed it. */
  showDialogue(line: number, role: number, options: readonly number[], done: (option: number) => void): void {
    this.hud?.playDialogue(line, role, options, done);
  }

  setBlackOpacity(opacity: number, seconds: number, done?: () => void): void {
    this.hud?.setBlackOpacity(opacity, seconds, done);
  }

  removeRole(role: number): void {
    this.hud?.removeRole(role);
  }

  skip(): void {
    this.clear();
  }

  override clear(): void {
    super.clear();
    this.followedRole = undefined;
    this.hud?.clear();
  }
}
