import { Node } from "@/engine/Node";
import { State } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";
import { GameSpine } from "@/extension/game/GameSpine";
import { DirectionType } from "@/rules/battle/BattleClientDef";

/** The layers of a battle scene, from back to front. */
export enum EffectLayerBtType { Background, Objects, Effect, Message }

/** Name of the animation in effects' models. */
const ANIMATION = "effect";
const lastId = new State(() => 0);

/** A temporary effect, such as a spark or a bullet. It's drawn facing right, and mirrored with its caster. */
export class BaseEffect extends Listener {
  readonly id = ++lastId.value;
  /** Node to add to a layer. */
  readonly Root = new Node("effect");
  /** Seconds left for an effect that doesn't loop. */
  lifeTime = 0;
  layer = EffectLayerBtType.Effect;
  configSpeedRate = 1;
  protected readonly spine: GameSpine;
  private speedRate = 1;
  private path = "";
  private loops = false;
  private size = 1;
  private facing = DirectionType.Front;
  private mirrorX = false;
  private mirrorY = false;

  constructor() {
    super();
    const body = new Node("body");
    this.Root.addChild(body);
    this.spine = body.addComponent(GameSpine);
    this.spine.setCompleteListener(() => {
      if (!this.isLoop) this.lifeTime = 0;
    });
  }

  get resPath(): string {
    return this.spine.isLoaded ? this.path : "";
  }

  get pathWillLoad(): string {
    return this.spine.isLoaded ? "" : this.path;
  }

  /** Whether it plays until it's recycled, instead of once. */
  get isLoop(): boolean {
    return this.loops;
  }

  set isLoop(value: boolean) {
    this.loops = value;
    this.spine.play(ANIMATION, value);
  }

  get scale(): number {
    return this.size;
  }

  set scale(value: number) {
    this.size = value;
    this.applyScale();
  }

  get direction(): DirectionType {
    return this.facing;
  }

  set direction(value: DirectionType) {
    this.facing = value;
    this.applyScale();
  }

  get flipX(): boolean {
    return this.mirrorX;
  }

  set flipX(value: boolean) {
    if (this.mirrorX === value) return;
    this.mirrorX = value;
    this.applyFlip();
  }

  get flipY(): boolean {
    return this.mirrorY;
  }

  set flipY(value: boolean) {
    if (this.mirrorY === value) return;
    this.mirrorY = value;
    this.applyFlip();
  }

  /** Plays the effect from its beginning. */
  init(path: string): void {
    this.path = path;
    // Ends the effect even if its model never loads.
    this.lifeTime = 5;
    this.load(path);
  }

  /** Called when it's taken from the pool. */
  impl(): void {
    this.Root.active = true;
  }

  /** Resets everything and releases the model. */
  recover(): void {
    this.leaveScene();
    this.spine.reset();
    this.path = "";
  }

  /** Resets it for the pool, but keeps the model. */
  leaveScene(): void {
    const { Root } = this;
    Root.removeFromParent();
    Object.assign(Root, { x: 0, y: 0, angle: 0, zIndex: 0, opacity: 255 });
    this.clearListeners();
    this.loops = this.flipX = this.flipY = false;
    this.configSpeedRate = this.size = 1;
    this.layer = EffectLayerBtType.Effect;
    this.direction = DirectionType.Front;
    this.setTimeScale(1);
  }

  play(): void {
    this.spine.paused = false;
    this.spine.timeScale = this.speedRate;
  }

  pause(): void {
    this.spine.paused = true;
  }

  setTimeScale(scale: number): void {
    this.speedRate = this.configSpeedRate * scale;
    this.spine.timeScale = this.speedRate;
  }

  destory(): void {
    this.recover();
  }

  protected load(path: string): void {
    this.spine.source = path;
    this.spine.play(ANIMATION, this.loops, true);
  }

  private applyScale(): void {
    this.Root.scaleX = this.size * this.facing;
    this.Root.scaleY = this.size;
  }

  private applyFlip(): void {
    this.spine.node.scaleX = this.mirrorX ? -1 : 1;
    this.spine.node.scaleY = this.mirrorY ? -1 : 1;
  }
}
