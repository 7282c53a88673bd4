import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Fsm, type FsmStatus, FsmType } from "@/extension/fsm/Fsm";
import { type GameSpine, MODEL_QUALITY } from "@/extension/game/GameSpine";
import { BattleUpdateFlowFlag as Flag } from "@/rules/battle/BattleClientDef";
import type { BattleEntityData } from "../vos/BattleEntityData";

/** Animation of a resting fighter. */
export const IDLE = "daiji";

/** Draws one entity of a battle. `updateFlag` in its record tells what has changed. */
@RefClass
export class BattleBaseModel extends BaseComponent<BattleEntityData> {
  model: GameSpine | null = null;
  protected uiLayer: Node | undefined;
  protected fsm: Fsm | null = null;
  /** Speed factor of the action that starts next. */
  private pace = 1;
  private hidden = false;
  private speed = 1;

  /** Whether the battle goes on without being shown. */
  get isBackground(): boolean {
    return this.hidden;
  }

  set isBackground(value: boolean) {
    this.hidden = value;
  }

  get timeScale(): number {
    return this.speed;
  }

  set timeScale(scale: number) {
    this.speed = scale;
    if (this.model) this.model.timeScale = scale;
  }

  /** Whether no dying expression is running. */
  get isExpressionCompleted(): boolean {
    return true;
  }

  get isDying(): boolean {
    return false;
  }

  /** Sets the layer for its life bar and buffs. */
  initWithUILayer(layer: Node): void {
    this.uiLayer = layer;
  }

  override onEnable(): void {
    this.fsm = this.getComponent(Fsm);
    if (this.fsm) this.listen(this.fsm, FsmType.InState, (_event, [status, mix]) => this.act(status, mix));
    this.model?.setLoadCompletedHandle(() => this.completeHandler());
    this.model?.setCompleteListener(() => this.playComplete());
    this.onEnter();
  }

  override onDisable(): void {
    this.onExit();
    this.model?.removeLoadCompletedHandle();
    this.model?.setCompleteListener();
  }

  override setData(data: BattleEntityData): void {
    super.setData(data);
    this.onDataChanged();
  }

  getData(): BattleEntityData | undefined {
    return this.data;
  }

  onDataChanged(): void {
    this.updateModel();
    this.updatePosition();
  }

  /** Point where hits land, in the coordinates of the entities' layer. */
  get hitPlace(): { x: number; y: number } {
    return { x: this.node.x, y: this.node.y };
  }

  /** Enters a state of its state machine. Without one, it plays the animation directly. */
  playAction(action: string, loop = false, force = false, pace = 1): void {
    this.pace = pace;
    if (this.fsm) this.fsm.tigger(action);
    else this.model?.play(action, loop, force);
  }

  onEnter(): void {}
  onExit(): void {}
  /** Called when the skeletal model has loaded. */
  completeHandler(): void {}
  yellSkill(_skillId: number): void {}

  /** Called when an animation has ended. */
  playComplete(): void {
    this.fsm?.playerOneCallback();
  }

  play(): void {
    if (this.model) this.model.paused = false;
  }

  pause(): void {
    if (this.model) this.model.paused = true;
  }

  /** Turns the victory animation on or off. */
  cheer(_isOn: boolean): void {}

  reset(): void {
    this.play();
    this.fsm?.reset();
    this.fsm?.tigger(IDLE);
  }

  /** Resets it for the pool. */
  recover(): void {
    this.model?.reset();
  }

  /** Returns whether a part of the record has changed, and clears its flag. */
  protected consumeFlag(part: Flag): boolean {
    const { data } = this;
    const isNew = (data.updateFlag & part) !== 0;
    data.updateFlag &= ~part;
    return isNew;
  }

  /** Returns whether the model has changed. */
  protected updateModel(): boolean {
    const { model, data } = this;
    if (!this.consumeFlag(Flag.MODLE) || !model) return false;
    const source = ResPathUtils.getSkeletonPath(data.model);
    if (source === model.source) return false;
    model.qualityLevel = data.isModelMulTex ? MODEL_QUALITY.HIGH : MODEL_QUALITY.NORMAL;
    model.source = source;
    return true;
  }

  protected updatePosition(): void {
    const { node, data } = this;
    const { x, y, z } = data.pos;
    if (this.consumeFlag(Flag.POSITION)) node.setPosition(x, y + z);
    // Lower entities are drawn in front.
    if (this.consumeFlag(Flag.LAYER) || node.zIndex !== depth(y)) node.zIndex = depth(y);
    if (this.consumeFlag(Flag.VISIBLE)) node.culled = !data.visible;
  }

  private act({ parasm, loop }: FsmStatus, mix: number): void {
    const { model } = this;
    if (!model) return;
    const entry = model.play(parasm, loop, true, mix);
    if (entry) entry.timeScale = this.pace;
    this.pace = 1;
    if (model.isLoaded && !model.hasAnimation(parasm)) this.playComplete();
  }
}

const depth = (y: number): number => -Math.round(y);
