import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import { BeeState } from "@/rules/saveGoat/board";
import type { Bee } from "@/rules/saveGoat/GoatWorld";

const WING_BEATS_PER_SECOND = 18;

/** Controls and animates a bee. */
@RefClass
export class BeeAI extends bind(BaseComponent, { body: Node, wing: Node }) {
  static readonly STATE = BeeState;
  readonly stateList: readonly BeeState[] = [BeeState.Forward, BeeState.Atk];
  private current: BeeState | undefined;
  private previous: BeeState | undefined;
  private bee: Bee | undefined;
  private time = 0;

  get currentState(): BeeState | undefined {
    return this.current;
  }

  get preState(): BeeState | undefined {
    return this.previous;
  }

  getState(state: BeeState): BeeState | undefined {
    return this.stateList.find((listedState) => listedState === state);
  }

  resetState(): void {
    this.changeState();
  }

  changeState(state?: BeeState): void {
    if (state === this.current) return;
    this.previous = this.current;
    this.current = state;
    const isAngry = state === BeeState.Atk;
    this.ui.body.scale = isAngry ? 1.15 : 1;
    this.ui.body.color = isAngry ? 0xffa08a : 0xffffff;
  }

  follow(bee: Bee): void {
    this.bee = bee;
    this.changeState(this.getState(bee.state));
  }

  override update(seconds: number): void {
    const { bee, node, ui: { body, wing } } = this;
    if (!bee) return;
    this.time += seconds;
    wing.scaleY = 0.35 + 0.65 * Math.abs(Math.sin(this.time * WING_BEATS_PER_SECOND * Math.PI));
    const { x, y } = bee.body.getLinearVelocity();
    node.setPosition(bee.x, bee.y);
    // Turns only at some speed, so that small bumps don't flip it.
    if (Math.abs(x) > 0.8) node.scaleX = Math.sign(x);
    const tilt = Math.max(-35, Math.min(y * 7, 35));
    body.angle += (tilt - body.angle) * Math.min(1, seconds * 10);
  }

  override onDisable(): void {
    this.stopAI();
  }

  stopAI(): void {
    this.bee = undefined;
    this.resetState();
  }
}
