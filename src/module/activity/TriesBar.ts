import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { SkipSwitch } from "@/component/ui/SkipSwitch";
import type { Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import { TRIES } from "@/rules/activity/tries";
import { multiply } from "@/rules/costs";
import { canPay, EntityDataLoader } from "../common/entites/EntityDataLoader";
import type { RepeatConfig } from "../common/entites/ICommonRewardData";

interface Tries {
  captions: readonly [once: string, ten: string];
  /** The cost of one try, and of ten where that isn't ten times as much. */
  cost: readonly Triple[];
  ten?: readonly Triple[];
  /** Whether the player may try at this cost; must say why not. By default, it's enough to be able to pay. */
  allows?(cost: readonly Triple[]): boolean;
  /** Called with the number of tries, once the player can pay for them. */
  onTry(num: number): void;
  /** Cache key for the player's choice to skip the animation; without one the choice ends with the page. */
  skip?: string;
}

const COLOURS = [BTN_COLOR.BLUE, BTN_COLOR.YELLOW] as const;

/** Buttons for one and ten tries, such as draws, and a switch that skips the animation (`activity/prefabs/tries`). */
@RefClass
export class TriesBar extends bind(BaseComponent<Tries>, {
  use_one_btn: ColorCostBtnComponent, use_ten_btn: ColorCostBtnComponent, toggle_skip: SkipSwitch,
}) {
  override onEnable(): void {
    for (const [i, button] of this.buttons.entries()) this.onPress(button, () => this.go(TRIES[i]!));
  }

  override setData(data: Tries): void {
    super.setData(data);
    for (const [i, button] of this.buttons.entries()) {
      button.string = data.captions[i]!;
      button.setCost(this.costOf(TRIES[i]!), COLOURS[i]);
    }
    if (data.skip) this.ui.toggle_skip.data = data.skip;
  }

  private get buttons(): ColorCostBtnComponent[] {
    return [this.ui.use_one_btn, this.ui.use_ten_btn];
  }

  /** Whether the player skips the animation. */
  get isSkipped(): boolean {
    return this.ui.toggle_skip.isOn;
  }

  private costOf(num: number): readonly Triple[] {
    const { cost, ten } = this.data;
    return (num === TRIES[1] && ten) || multiply(cost, num);
  }

  private go(num: number): void {
    const { data, data: { allows = canPay } } = this;
    if (allows(this.costOf(num))) data.onTry(num);
  }

  /**
   * Returns the pop-up's buttons for more tries: `reward.show({ mulConfig: tries.repeatConfig((num) => i18n`再抽${num}次`) })`. They offer one
   * try, or as many as the player can pay, up to ten. With prices it's always one or ten.
   */
  repeatConfig(words: (num: number) => string, isPriced = false): RepeatConfig {
    const most = (): number => {
      const all = Array.from({ length: Math.max(...TRIES) }, (_, i) => i + 1);
      return isPriced ? all.length : (all.findLast((num) => EntityDataLoader.Ins.checkEnough(this.costOf(num))) ?? 0);
    };
    const price = (times: number) => {
      const [cost] = isPriced ? this.costOf(times) : [];
      return cost && EntityDataLoader.Ins.getDataLoader({ type: cost[0], code: cost[1], num: cost[2] });
    };
    return {
      toggleTag: this.data.skip,
      toggleChangedCallBakc: () => void (this.ui.toggle_skip.data = this.data.skip),
      getTip1: () => words(1),
      getTip2: () => (most() > 1 ? words(most()) : undefined),
      getCost1: () => price(TRIES[0]!),
      getCost2: () => price(TRIES[1]!),
      confirmHandle: (count) => {
        const num = Math.min(count, Math.max(most(), 1));
        UIMgr.Ins.close("CommonRewardView", true);
        this.go(num);
      },
    };
  }
}
