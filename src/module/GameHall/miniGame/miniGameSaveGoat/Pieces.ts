import { angleTo, type Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { distance } from "@/rules/saveGoat/board";

/** Tint of a stung goat, a burst balloon, collected ink and a rock about to break. */
const HIT = 0xffb6b6;
const ART = "miniGameSaveGoat/ui/";

/** Plays a burst: the node grows for a moment, then vanishes. */
function burst(node: Node): void {
  stopTweens(node);
  tween(node).to(0.08, { scaleX: 1.35, scaleY: 1.35 }).to(0.16, { scaleX: 0, scaleY: 0 }).start();
}

export enum Mood {
  Calm,
  /** Bees are near. */
  Afraid,
  Saved,
  Hurt,
}
/** Pictures beside the goat's head. */
const SIGNS = { [Mood.Calm]: "", [Mood.Afraid]: `${ART}fear`, [Mood.Saved]: `${ART}joy`, [Mood.Hurt]: `${ART}pain` };

@RefClass
export class GoatComponent extends bind(BaseComponent, { body: Node, sign: GameSprite }) {
  private _mood: Mood | undefined;

  get mood(): Mood | undefined {
    return this._mood;
  }

  set mood(mood: Mood) {
    if (mood === this._mood) return;
    this._mood = mood;
    const { body, sign } = this.ui;
    for (const node of [body, sign.node]) stopTweens(node);
    Object.assign(body, { x: 0, y: 0, angle: 0, scaleX: 1, scaleY: 1, color: mood === Mood.Hurt ? HIT : 0xffffff });
    sign.source = SIGNS[mood];
    sign.node.scale = 0;
    tween(sign.node).to(0.15, { scaleX: 1.2, scaleY: 1.2 }).to(0.1, { scaleX: 1, scaleY: 1 }).start();
    const move = tween(body);
    if (mood === Mood.Calm) move.to(0.9, { scaleX: 1.03, scaleY: 0.96 }).to(0.9, { scaleX: 1, scaleY: 1 });
    if (mood === Mood.Afraid) move.to(0.05, { x: 2, angle: 2 }).to(0.05, { x: -2, angle: -2 });
    if (mood === Mood.Saved) move.to(0.1, { scaleY: 0.85 }).to(0.18, { y: 34, scaleY: 1.05 }).to(0.18, { y: 0, scaleY: 1 });
    if (mood === Mood.Hurt) move.to(0.12, { scaleX: 1.25, scaleY: 1.2, angle: -8 }).to(0.12, { scaleX: 1.15, scaleY: 1.1, angle: 8 });
    move.repeat().start();
  }

  override onDisable(): void {
    this._mood = undefined;
  }
}

/** A balloon that carries a goat on its string. */
@RefClass
export class BalloonComponent extends bind(BaseComponent, { body: Node, string: Node }) {
  private isWhole = true;

  override onEnable(): void {
    const { body } = this.ui;
    stopTweens(body);
    this.isWhole = true;
    Object.assign(body, { scaleX: 1, scaleY: 1, y: 0, color: 0xffffff });
    tween(body).to(1.1, { y: 5 }).to(1.1, { y: 0 }).repeat().start();
  }

  /** Draws the string from the balloon to the goat. */
  drawString(goat: Point): void {
    const { string } = this.ui;
    string.active = this.isWhole;
    Object.assign(string, { height: distance(this.node, goat), angle: angleTo(this.node, goat) + 90 });
  }

  /** Returns false if it had burst before. */
  pop(): boolean {
    if (!this.isWhole) return false;
    this.isWhole = false;
    this.ui.string.active = false;
    this.ui.body.color = HIT;
    burst(this.ui.body);
    return true;
  }
}

/** Ink for a longer line. */
@RefClass
export class GotItemComponent extends bind(BaseComponent, { body: Node }) {
  private isCollected = false;

  override onEnable(): void {
    this.reset();
  }

  private reset(): void {
    const { body } = this.ui;
    stopTweens(body);
    this.isCollected = false;
    Object.assign(body, { scaleX: 1, scaleY: 1, color: 0xffffff });
    tween(body).to(0.6, { scaleX: 1.12, scaleY: 1.12 }).to(0.6, { scaleX: 1, scaleY: 1 }).repeat().start();
  }

  /** Returns whether it was collected just now. */
  setCollected(isCollected: boolean): boolean {
    if (isCollected === this.isCollected) return false;
    if (!isCollected) {
      this.reset();
      return false;
    }
    this.isCollected = true;
    this.ui.body.color = HIT;
    burst(this.ui.body);
    return true;
  }
}

/** A rock that breaks under a load; cracks show how soon. */
@RefClass
export class CrackRockComponent extends bind(BaseComponent, { body: Node, cracks: Node }) {
  private isWhole = true;

  override onEnable(): void {
    const { body } = this.ui;
    stopTweens(body);
    this.isWhole = true;
    Object.assign(body, { scaleX: 1, scaleY: 1, x: 0 });
    this.strength = 1;
  }

  /** From 1 down to 0, where it breaks. */
  set strength(strength: number) {
    const { body, cracks } = this.ui;
    cracks.opacity = 255 - 120 * strength;
    body.color = strength < 0.5 ? HIT : 0xffffff;
    if (this.isWhole && strength < 1) body.x = Math.sin(strength * 150) * 1.5;
    if (!this.isWhole || strength > 0) return;
    this.isWhole = false;
    burst(body);
  }
}

/** The hive. */
@RefClass
export class BeeSpawnPointComponent extends bind(BaseComponent, { body: Node }) {
  /** Shakes the hive as a bee comes out. */
  shake(): void {
    const { body } = this.ui;
    stopTweens(body);
    tween(body).to(0.05, { angle: 8 }).to(0.08, { angle: -8 }).to(0.05, { angle: 0 }).start();
  }
}
