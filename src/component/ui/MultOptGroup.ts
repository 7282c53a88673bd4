import { PopMgr } from "@/core/popMessage/PopMgr";
import { type EditBox, EditEvent } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { LongTouchButtonComponent, LongTouchEventType } from "@/extension/components/LongTouchButtonComponent";
import { Listening } from "@/extension/eventListener/Listener";
import type { GameButton } from "@/extension/game/GameButton";
import type { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { Mathf } from "@/extension/utils/Mathf";

export enum MultOptGroupTypes {
  /** The player has chosen another number, which is the argument. */
  NumberChanged = 0,
}

/** Lets the player choose a number: by steps, by its limits, or by typing. */
@RefClass
export class MultOptGroup extends Listening(BaseComponent) {
  minBtn: GameButton | null = null;
  m10Btn: GameButton | null = null;
  m1Btn: GameButton | null = null;
  a1Btn: GameButton | null = null;
  a10Btn: GameButton | null = null;
  maxBtn: GameButton | null = null;
  tips: GameLabel | null = null;
  eidtBox: EditBox | null = null;
  /** Number of steps that the larger buttons take. */
  add = 10;
  min = 1;
  /** Message when the player asks for more than the maximum. */
  maxTips = i18n("已达上限");
  private _num = 1;
  private _max = 1;
  private _step = 1;
  private decorate: ((num: number) => string) | undefined;

  get num(): number {
    return this._num;
  }

  set num(value: number) {
    this._num = value;
    this.updateUI();
  }

  get max(): number {
    return this._max;
  }

  set max(value: number) {
    this._max = value;
    this.updateUI();
  }

  /** Amount of one step. */
  get step(): number {
    return this._step;
  }

  set step(value: number) {
    this._step = value;
    this.updateUI();
  }

  /** Returns the hint below the number. */
  get decorateTipsFunc(): ((num: number) => string) | undefined {
    return this.decorate;
  }

  set decorateTipsFunc(decorate: ((num: number) => string) | undefined) {
    this.decorate = decorate;
    this.updateUI();
  }

  /** Whether the player is typing: it's too early to tell that a number isn't allowed. */
  get isTyping(): boolean {
    return !!this.eidtBox?.isOpen;
  }

  override onEnable(): void {
    const { minBtn, m10Btn, m1Btn, a1Btn, a10Btn, maxBtn, add, eidtBox } = this;
    this.bindStepButton(m10Btn, -add);
    this.bindStepButton(m1Btn, -1);
    this.bindStepButton(a1Btn, 1);
    this.bindStepButton(a10Btn, add);
    if (minBtn) this.onPress(minBtn, () => this.choose(this.min));
    if (maxBtn) this.onPress(maxBtn, () => this.choose(this.max));
    // The price follows each digit.
    if (eidtBox) this.listen(eidtBox.node, [EditEvent.Changed, EditEvent.Ended], this.onTyped);
    this.updateUI();
  }

  updateUI(): void {
    this._num = Mathf.clamp(this._num, this.min, this._max);
    // A reply may change the bounds while the player types.
    if (this.eidtBox && !this.isTyping) this.eidtBox.string = String(this._num);
    if (!this.tips) return;
    if (this.decorate) this.tips.string = this.decorate(this._num);
    this.tips.node.active = !!this.tips.string;
  }

  /** Steps at a tap, and repeatedly while the button is held, up to the first step beyond the maximum. */
  private bindStepButton(button: GameButton | null, steps: number): void {
    if (!button) return;
    // A number may ask for a preview: the next tap needn't wait for that.
    button.awaitsReplies = false;
    const longTouch = button.getComponent(LongTouchButtonComponent) ?? button.node.addComponent(LongTouchButtonComponent);
    let isBeyondMax = false;
    const step = (): void => {
      const value = this._num + steps * this._step;
      isBeyondMax = value > this._max;
      this.choose(value);
    };
    this.onPress(button, () => {
      if (!longTouch.isLongTouch) step();
    });
    this.listen(longTouch, LongTouchEventType.OnLongTouchStart, step);
    this.listen(longTouch, LongTouchEventType.OnTouching, () => {
      if (!isBeyondMax) step();
    });
  }

  /** An empty field counts as the minimum. */
  private onTyped(): void {
    this.choose(Number.parseInt(this.eidtBox!.string, 10) || this.min);
  }

  private choose(value: number): void {
    const previousNum = this._num;
    this.num = value;
    if (value > this._max && !this.isTyping) PopMgr.Ins.show(this.maxTips);
    if (this._num !== previousNum) this.dispatchEvent(MultOptGroupTypes.NumberChanged, this._num);
  }
}
