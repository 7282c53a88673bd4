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

/** A character. */
@RefClass
export class RoleSpine extends Flippable(GameSpine) {
  /** What it does until told otherwise, and how fast. */
  defaultAction = "";
  defaultTimeScale = 1;
  private hitHeight = 0;
  private topHeight = 0;
  /** How to play what was asked for last. */
  private run: { back: boolean; callback?: () => void; timeScale: number } | undefined;

  override reset(): void {
    this.run = undefined;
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

  /** `callback` hears of the end, with a looped action of every round; `back` then returns to the default action. */
  playCustomAction(action: string, loop: boolean, force: boolean, back: boolean, callback?: () => void, timeScale = 1, mix = 0): void {
    this.run = { back: back && !loop, callback, timeScale };
    this.play(action, loop, force, mix);
    if (!this.waits) this.follow();
  }

  protected override onModel(): void {
    const top = this.findBone("top")?.worldY;
    const { y, height } = this.pose!.rig.box;
    this.topHeight = top ?? y + height;
    this.hitHeight = this.findBone("hit")?.worldY ?? this.topHeight / 2;
    super.onModel();
    if (!this.action && this.defaultAction) this.playAction(this.defaultAction, false, this.defaultTimeScale);
    else this.follow();
  }

  /** Has the action under way take its speed and tell of its end. One that the model doesn't have is over at once. */
  private follow(): void {
    const { run } = this;
    this.run = undefined;
    if (!run) return;
    const { back, callback, timeScale } = run;
    const entry = this.getCurrent(0);
    if (entry?.animation.name !== this.action) return callback?.();
    entry.timeScale = timeScale;
    entry.onComplete = () => {
      callback?.();
      if (back && this.defaultAction && this.getCurrent(0) === entry) this.playAction(this.defaultAction, false, this.defaultTimeScale);
    };
  }

  /** Where blows meet the character, from its place. */
  getHitPosition(): Point {
    return { x: 0, y: this.hitHeight * this.scale };
  }

  /** Where its name plate stands, from its place. */
  getTopPosition(): Point {
    return { x: 0, y: this.topHeight * this.scale };
  }
}
