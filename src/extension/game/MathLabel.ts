import { stopTweens, tween } from "@/engine/Tween";
import { ease } from "@/engine/ease";
import { RefClass } from "../basecore/ClassUtils";
import { Mathf } from "../utils/Mathf";
import { GameLabel } from "./GameLabel";

/** A label that counts towards its new value, with a prefix and a suffix. */
@RefClass
export class MathLabel extends GameLabel {
  /** Seconds before the count starts, and seconds that it takes. */
  delay = 0;
  duration = 0.5;
  /** Formats the number. */
  format: ((value: number) => string) | undefined;
  private target = 0;
  private shownValue = 0;
  private _prefix = "";
  private _suffix = "";
  private decimals = 4;

  get prefix(): string {
    return this._prefix;
  }

  set prefix(text: string) {
    this._prefix = text;
    this.redrawNumber();
  }

  get suffix(): string {
    return this._suffix;
  }

  set suffix(text: string) {
    this._suffix = text;
    this.redrawNumber();
  }

  /** Maximum number of decimals; while counting, no more than the target has. */
  get decimalLen(): number {
    return this.decimals;
  }

  set decimalLen(count: number) {
    this.decimals = count;
    this.redrawNumber();
  }

  /** The target value; setting it starts the count. */
  get value(): number {
    return this.target;
  }

  set value(value: number) {
    this.target = value;
    this.stopValueTween();
    const { delay, duration } = this;
    tween<MathLabel>(this).delay(delay).to(duration, { tempValue: value }, { ease: ease.outCubic }).start();
  }

  /** Shows a number at once, or counts to it from another one. */
  jump(value: number, from = value): void {
    this.stopValueTween();
    this.tempValue = this.target = from;
    if (from !== value) this.value = value;
  }

  /** The number shown now. */
  get tempValue(): number {
    return this.shownValue;
  }

  set tempValue(value: number) {
    this.shownValue = value;
    this.redrawNumber();
  }

  stopValueTween(): void {
    stopTweens(this);
  }

  override onDestroy(): void {
    this.stopValueTween();
    super.onDestroy();
  }

  private redrawNumber(): void {
    const targetDecimals = String(this.target).split(".")[1]?.length ?? 0;
    const value = Mathf.limitFloor(this.shownValue, Math.min(targetDecimals, this.decimals));
    this.string = this._prefix + (this.format?.(value) ?? value) + this._suffix;
  }
}
