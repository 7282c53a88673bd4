import type { Point } from "@/engine/geometry";
import { RefClass } from "../basecore/ClassUtils";
import { Flippable } from "./Flippable";
import { GameSpine } from "./GameSpine";

/** The actions of a character, by the names that the skeletons give them. */
export const ROLE_ACTION = {
  /** Stands. */
  DJ: "daiji",
  /** Runs. */
  PB: "paobu",
  /** Attacks. */
  GJ: "gongji",
} as const;

@RefClass
export class RoleSpine extends Flippable(GameSpine) {
  /** The action that plays when no other does, and its speed. */
  defaultAction = "";
  defaultTimeScale = 1;
  private hitHeight = 0;
  private topHeight = 0;
  /** Options of the action asked for last, until it starts. */
  private pendingOptions: { back: boolean; callback?: () => void; timeScale: number } | undefined;

  override reset(): void {
    this.pendingOptions = undefined;
    super.reset();
  }

  /** Plays an action over and over. */
  playAction(action: string, force = false, timeScale = 1, mix = 0): void {
    this.playCustomAction(action, true, force, false, undefined, timeScale, mix);
  }

  /** Plays an action once from its start, and goes back to the default one unless `back` is off. */
  playOnceAction(action: string, callback?: () => void, back = true, timeScale = 1, mix = 0): void {
    this.playCustomAction(action, false, true, back, callback, timeScale, mix);
  }

  /** Calls back after each round. With `back`, an action without `loop` then gives way to the default one. */
  playCustomAction(action: string, loop: boolean, force: boolean, back: boolean, callback?: () => void, timeScale = 1, mix = 0): void {
    this.pendingOptions = { back: back && !loop, callback, timeScale };
    this.play(action, loop, force, mix);
    if (!this.isPending) this.applyOptions();
  }

  protected override onModelLoaded(): void {
    const top = this.findBone("top")?.worldY;
    const { y, height } = this.pose!.rig.box;
    this.topHeight = top ?? y + height;
    this.hitHeight = this.findBone("hit")?.worldY ?? this.topHeight / 2;
    super.onModelLoaded();
    if (!this.action && this.defaultAction) this.playAction(this.defaultAction, false, this.defaultTimeScale);
    else this.applyOptions();
  }

  /** Applies speed and callback to the current action. If the model lacks the action, it ends at once. */
  private applyOptions(): void {
    const { pendingOptions } = this;
    this.pendingOptions = undefined;
    if (!pendingOptions) return;
    const { back, callback, timeScale } = pendingOptions;
    const entry = this.getCurrent(0);
    if (entry?.animation.name !== this.action) return callback?.();
    entry.timeScale = timeScale;
    entry.onComplete = () => {
      callback?.();
      if (back && this.defaultAction && this.getCurrent(0) === entry) this.playAction(this.defaultAction, false, this.defaultTimeScale);
    };
  }

  /** Returns where hits land, relative to the node. */
  getHitPosition(): Point {
    return { x: 0, y: this.hitHeight * this.scale };
  }

  /** Returns where the name plate goes, relative to the node. */
  getTopPosition(): Point {
    return { x: 0, y: this.topHeight * this.scale };
  }
}
