import { BaseItem } from "@/component/ui/item/BaseItem";
import { MultOptGroup, MultOptGroupTypes } from "@/component/ui/MultOptGroup";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ResourceBarComponent } from "../../common/ResourceBarComponent";

/** Exchanges a number of items for others. */
export abstract class CountPanel<Data> extends bind(BasePanel, {
  lb_title: GameLabel,
  costItem: BaseItem,
  targetItem: BaseItem,
  count: MultOptGroup,
  tipsLb: GameRichText,
  btn_use: ColorCostBtnComponent,
  resources: ResourceBarComponent,
}) {
  override skinName = "hero/prefabs/heroExchangePanel";

  override addEvents(): void {
    this.onPress(this.ui.btn_use, () => this.exchange(this.ui.count.num));
    this.listen(this.ui.count, MultOptGroupTypes.NumberChanged, () => this.drawCount(this.ui.count.num));
  }

  abstract override updateView(data: Data): void;

  protected abstract exchange(num: number): void;

  protected drawCount(_num: number): void {}

  /** Sets the maximum (what the player holds) and the initial number. */
  protected setRange(max: number, num: number): void {
    const { count } = this.ui;
    count.maxTips = i18n("道具不足");
    count.max = max;
    count.num = num;
    this.drawCount(count.num);
  }
}
