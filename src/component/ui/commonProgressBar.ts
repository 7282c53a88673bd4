import { ProgressBar } from "@/engine/components/ProgressBar";
import { type Tween, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameLabel } from "@/extension/game/GameLabel";
import { EaseType, EaseUtils } from "@/extension/view/animation/EaseUtils";

/** A progress bar with a label such as "3/10" or "30%". */
@RefClass
export class commonProgressBar extends BaseComponent {
  /** The engine's bar. By default the one on the same node. */
  progress: ProgressBar | null = null;
  progressLb: GameLabel | null = null;
  /** Seconds that the bar takes to a new value. */
  aniDuration = 0;
  /** Decimals of a percentage, or -1 for a fraction. */
  percentDecimals = -1;
  /** Whether the bar may be more than full. */
  isOverflow = false;
  protected _curValue = 0;
  protected _maxValue = 0;
  private _tween: Tween<ProgressBar> | undefined;

  override onLoad(): void {
    this.progress ??= this.getComponent(ProgressBar);
    if (!this.progress) throw new Error(`${this.node.name}: a commonProgressBar needs its progress`);
    this.show(0);
  }

  override onDestroy(): void {
    this.stopTween();
  }

  /** Sets both values without an animation. */
  init(current: number, maximum: number): void {
    this._curValue = Math.max(current, 0);
    this._maxValue = Math.max(maximum, 0);
    this.show(0);
  }

  get curValue(): number {
    return this._curValue;
  }

  set curValue(value: number) {
    this._curValue = value;
    this.show();
  }

  set maxValue(value: number) {
    this._maxValue = value;
    this.show();
  }

  /** Returns how full the bar is at a value. */
  getRate(value: number, maximum = this._maxValue): number {
    const rate = maximum > 0 ? Math.max(value, 0) / maximum : 0;
    return this.isOverflow ? rate : Math.min(rate, 1);
  }

  stopTween(): void {
    this._tween?.stop();
    this._tween = undefined;
  }

  protected show(duration = this.aniDuration): void {
    const { progress, progressLb, percentDecimals, _curValue, _maxValue } = this;
    const rate = this.getRate(_curValue);
    const text = percentDecimals < 0 ? `${_curValue}/${_maxValue}` : `${(rate * 100).toFixed(percentDecimals)}%`;
    if (progressLb) progressLb.string = text;
    this.stopTween();
    if (!progress) return;
    if (duration <= 0) progress.progress = rate;
    else this._tween = tween(progress).to(duration, { progress: rate }, EaseUtils.GetEaseData(EaseType.OutSine)).start();
  }
}
