import { Node } from "@/engine/Node";
import { State } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";
import { GameSpine } from "@/extension/game/GameSpine";
import { DirectionType } from "@/rules/battle/BattleClientDef";

/** The layers of a battle scene, from back to front. */
export enum EffectLayerBtType { Background, Objects, Effect, Message }

/** What an effect's model plays. */
const ANIMATION = "effect";
const lastId = new State(() => 0);

/** Something seen for a while, such as a spark or a bullet. It faces to the right and is turned with its caster. */
export class BaseEffect extends Listener {
  readonly id = ++lastId.value;
  /** To be put into a layer. */
  readonly Root = new Node("effect");
  /** Seconds that are left of one that doesn't loop. */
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

  /** Until it is recycled; else until its animation has run through. */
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

  /** Shows it from its beginning. */
  init(path: string): void {
    this.path = path;
    // One whose model never comes ends all the same.
    this.lifeTime = 5;
    this.load(path);
  }

  /** Takes it into use again. */
  impl(): void {
    this.Root.active = true;
  }

  /** Gives up its model and comes back to how it began. */
  recover(): void {
    this.rest();
    this.spine.reset();
    this.path = "";
  }

  /** Leaves the scene; its model stays for the next use. */
  rest(): void {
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
