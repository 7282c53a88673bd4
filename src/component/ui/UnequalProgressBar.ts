import { RefClass } from "@/extension/basecore/ClassUtils";
import { commonProgressBar } from "./commonProgressBar";

/** Bar for a series of rewards. Each target ends a section, and all sections are equally long, whatever the targets. */
@RefClass
export class UnequalProgressBar extends commonProgressBar {
  private _sections: readonly number[] = [];
  private _firstSectionRate = -1;

  /** Targets in ascending order. */
  get sections(): readonly number[] {
    return this._sections;
  }

  set sections(targets: readonly number[] | null) {
    this._sections = [...(targets ?? [])].sort((a, b) => a - b);
    this.show();
  }

  /** The first section's share of the bar, or -1 for the same share as the others. */
  get firstSectionRate(): number {
    return this._firstSectionRate;
  }

  set firstSectionRate(share: number) {
    const valid = share > 0 && share < 1 ? share : -1;
    if (valid === this._firstSectionRate) return;
    this._firstSectionRate = valid;
    this.show();
  }

  override getRate(value: number): number {
    const { _sections: targets, _firstSectionRate } = this;
    const { length } = targets;
    if (length < 2) return length ? super.getRate(value, targets[0]) : 0;
    const reached = Math.max(value, 0);
    const section = targets.findIndex((target) => target >= reached);
    if (section < 0) return 1;
    const start = targets[section - 1] ?? 0;
    const end = targets[section]!;
    const sectionRate = end > start ? (reached - start) / (end - start) : 1;
    const firstShare = _firstSectionRate > 0 ? _firstSectionRate : 1 / length;
    if (section === 0) return sectionRate * firstShare;
    return firstShare + ((section - 1 + sectionRate) * (1 - firstShare)) / (length - 1);
  }
}
