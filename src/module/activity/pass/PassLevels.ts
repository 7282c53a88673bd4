import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { MultOptGroup, MultOptGroupTypes } from "@/component/ui/MultOptGroup";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { orderOf, type pass, type PassRow } from "@/rules/activity/pass";
import { mergeAmounts, multiply } from "@/rules/costs";
import { buyText } from "../../common/BuyPanel";
import { ActivityBasePanel } from "../base/ActivityBasePanel";

/** Sells further levels of a pass and lists their rewards. */
@RefClass
export class PassLevels extends bind(ActivityBasePanel<typeof pass>, {
  lb_level: GameLabel,
  list: ListView,
  mult_opt_group: MultOptGroup,
  btn_buy: ColorCostBtnComponent,
}) {
  override skinName = "activity/prefabs/views/ActView123BuyLevelView";

  private get offer(): PassRow {
    return this.rows.find(({ kind }) => kind === "levels")!;
  }

  override addEvents(): void {
    super.addEvents();
    const { mult_opt_group, btn_buy } = this.ui;
    this.listen(mult_opt_group, MultOptGroupTypes.NumberChanged, this.onOptNumChanged);
    this.onPress(btn_buy, () => this.buy(this.offer, mult_opt_group.num));
  }

  override draw(): void {
    const { remaining = 0 } = this.offer;
    if (!remaining) return this.close();
    const { mult_opt_group } = this.ui;
    Object.assign(mult_opt_group, { max: remaining, num: Math.min(mult_opt_group.num, remaining) });
    this.onOptNumChanged();
  }

  onOptNumChanged(): void {
    const { lb_level, list, mult_opt_group: { num }, btn_buy } = this.ui;
    const { level } = this.data;
    lb_level.string = i18n`${level}级升至${level + num}级`;
    const newLevels = orderOf(this)!.levels.filter((next) => next.level > level && next.level <= level + num);
    const rewards = newLevels.flatMap(({ free, paid }) => [...free, ...paid]);
    list.dataProvider = GeneralConfig.convertRewardList(mergeAmounts(rewards));
    btn_buy.string = buyText();
    btn_buy.cost = multiply(this.offer.costs!, num);
  }
}

@RefClass
export class ActView123BuyLevelView extends PassLevels {
  static readonly demo = { activityCode: 123 };
}
