import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { SkipSwitch } from "@/component/ui/SkipSwitch";
import type { Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import { TRIES } from "@/rules/activity/tries";
import { multiply, toReward } from "@/rules/costs";
import { canPay, EntityDataLoader } from "../common/entites/EntityDataLoader";
import type { RepeatConfig } from "../common/entites/ICommonRewardData";

interface Tries {
  captions: readonly [once: string, ten: string];
  /** The cost of one try, and of ten where that isn't ten times as much. */
  cost: readonly Triple[];
  ten?: readonly Triple[];
  /** Turns buttons grey that the player can't pay for. */
  greysOut?: boolean;
  /** Whether the player may try at this cost; must say why not. By default, it's enough to be able to pay. */
  allows?(cost: readonly Triple[]): boolean;
  /** Called with the number of tries, once the player can pay for them. */
  onTry(num: number): void;
  /** Cache key for the player's choice to skip the animation; without one the choice ends with the page. */
  skip?: string;
}

const [ONE, TEN] = TRIES;

/** Buttons for one and ten tries, such as draws, and a switch that skips the animation (`activity/prefabs/tries`). */
@RefClass
export class TriesBar extends bind(BaseComponent<Tries>, {
  use_one_btn: ColorCostBtnComponent, use_ten_btn: ColorCostBtnComponent, toggle_skip: SkipSwitch,
}) {
  override onEnable(): void {
    this.onPress(this.ui.use_one_btn, () => this.go(ONE));
    this.onPress(this.ui.use_ten_btn, () => this.go(TEN));
  }

  override setData(data: Tries): void {
    super.setData(data);
    const { use_one_btn, use_ten_btn, toggle_skip } = this.ui;
    const { captions: [captionOfOne, captionOfTen], greysOut } = data;
    use_one_btn.string = captionOfOne;
    use_ten_btn.string = captionOfTen;
    use_one_btn.setCost(this.costOf(ONE), greysOut ? BTN_COLOR.BLUE : BTN_COLOR.NONE);
    use_ten_btn.setCost(this.costOf(TEN), greysOut ? BTN_COLOR.YELLOW : BTN_COLOR.NONE);
    if (data.skip) toggle_skip.data = data.skip;
  }

  /** Whether the player skips the animation. */
  get isSkipped(): boolean {
    return this.ui.toggle_skip.isOn;
  }

  private costOf(num: number): readonly Triple[] {
    const { cost, ten } = this.data;
    return ten && num === TEN ? ten : multiply(cost, num);
  }

  private go(num: number): void {
    const { data, data: { allows = canPay } } = this;
    if (allows(this.costOf(num))) data.onTry(num);
  }

  /**
   * Returns the pop-up's buttons for more tries: `reward.show({ mulConfig: tries.repeatConfig((num) => i18n`再抽${num}次`) })`. They offer one
   * try, or as many as the player can pay, up to ten. With `showsPrices` it's always one or ten.
   */
  repeatConfig(captionOf: (num: number) => string, { showsPrices = false } = {}): RepeatConfig {
    const maxTries = (): number => {
      let num: number = TEN;
      if (showsPrices) return num;
      while (num > 0 && !EntityDataLoader.Ins.checkEnough(this.costOf(num))) num--;
      return num;
    };
    /** What the second button says. Items that have come in since don't change it. */
    let offered = 0;
    const priceOf = (num: number) => {
      const [cost] = showsPrices ? this.costOf(num) : [];
      return cost && EntityDataLoader.Ins.getDataLoader(toReward(cost));
    };
    return {
      toggleTag: this.data.skip,
      toggleChangedCallBakc: () => {
        this.ui.toggle_skip.data = this.data.skip;
      },
      getTip1: () => captionOf(ONE),
      getTip2: () => {
        offered = maxTries();
        return offered > 1 ? captionOf(offered) : undefined;
      },
      getCost1: () => priceOf(ONE),
      getCost2: () => priceOf(TEN),
      confirmHandle: (count) => {
        UIMgr.Ins.close("CommonRewardView", true);
        this.go(count > ONE ? offered : ONE);
      },
    };
  }
}
