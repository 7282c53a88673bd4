import type { Node } from "@/engine/Node";
import type { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";

/** Seconds that each tip stays. */
const FunnyTipSwitchTime = 2.5;
/** Share of the bar that fills in a second while the real progress is unknown. */
const FakerSpeed = 0.35;
/** Share of the bar that can fill in this way. */
const FixRate = 0.85;
/** Seconds that a whole bar takes once everything is loaded. */
const ToEndTime = 0.25;
const CompleteDelayTime = 0.3;

const TIPS = ["狗将们正在系围巾", "正在给骨头打蜡", "谁又把拖鞋叼走了", "正在数尾巴摇了几下", "汪！马上就好"];

/** Fills a bar while something loads, with a tip beneath it. */
export class LoadingBar {
  /** Seconds from the last load's end until the bar may go. */
  static readonly EndTime = ToEndTime + CompleteDelayTime;
  private readonly width: number;
  private progress = 0;
  private time = 0;

  constructor(private readonly ui: { readonly bar: Node; readonly percentText: GameLabel; readonly tipText: GameLabel }) {
    this.width = ui.bar.width;
  }

  reset(): void {
    this.progress = 0;
    this.time = 0;
    this.show();
  }

  step(dt: number, isLoading: boolean): void {
    this.time += dt;
    if (isLoading) this.progress = Math.min(this.progress + dt * FakerSpeed, FixRate);
    else this.progress = Math.min(this.progress + dt / ToEndTime, 1);
    this.show();
  }

  private show(): void {
    const { bar, percentText, tipText } = this.ui;
    bar.width = this.width * this.progress;
    percentText.string = `${Math.floor(this.progress * 100)}%`;
    tipText.string = i18n(TIPS[Math.floor(this.time / FunnyTipSwitchTime) % TIPS.length]!);
  }
}
