import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { FishColorLO, FishLO } from "@/config/fishing";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { mergeAmounts } from "@/rules/costs";
import { CommonModule } from "../../common/CommonModule";
import { CommonTipsAnswer } from "../../common/CommonTipsDialog";
import type { FishingBoxEntry } from "../component/FishingBoxListItemComponent";
import { FishingEventType, FishingModule } from "../FishingModule";
import { sellFish } from "../sale";

/** Sells all fish of a colour, except those in tanks. */
@RefClass
export class FishAllSellView extends bind(BasePanel, {
  tabs: TabBarComponent,
  list: ScrollerListComponent,
  rewards: ListView,
  btn_sell: CommonButtonComponent,
}) {
  override skinName = "fishing/prefabs/fishAllSellView";
  private _curColorIndex = 0;

  override addEvents(): void {
    this.ui.tabs.onItemSelectCallback = (index) => this.updateTapColor(index);
    this.onPress(this.ui.btn_sell, this.sell);
    this.listen(FishingModule.Ins, FishingEventType.FishingListUpdate, this.updateRuneList);
  }

  override updateView(): void {
    this.resetInfo();
    const colors = FishColorLO.rows.slice(1).map(({ name }) => name);
    this.ui.tabs.data = [i18n("全部"), ...colors].map((text, index) => ({ text, index }));
    this.ui.tabs.setIndex(0, false);
    this.updateRuneList();
  }

  resetInfo(): void {
    this._curColorIndex = 0;
  }

  updateTapColor(index: number): void {
    if (index === this._curColorIndex) return;
    this._curColorIndex = index;
    this.ui.list.scrollerView.scrollToTop();
    this.updateRuneList();
  }

  filterColorFunc({ color }: { color: number }): boolean {
    return !this._curColorIndex || color === this._curColorIndex + 1;
  }

  /** Fish of the chosen colour that have a price. */
  private get saleableFish(): Fish[] {
    return FishingModule.Ins.boxFish.filter(({ code = 0 }) => {
      const row = FishLO.get(code);
      return !!row?.basePrice?.length && this.filterColorFunc(row);
    });
  }

  private updateRuneList(): void {
    const { saleableFish } = this;
    this.ui.list.replaceAll(saleableFish.map((fish): FishingBoxEntry => ({ fish })));
    this.ui.rewards.dataProvider = GeneralConfig.convertRewardList(this.getPreInfo(saleableFish));
    this.ui.btn_sell.enabled = saleableFish.length > 0;
    this.ui.btn_sell.color = saleableFish.length ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
  }

  /** Returns the total price of the fish. */
  getPreInfo(fish: readonly Fish[]): Triple[] {
    return mergeAmounts(fish.flatMap(({ code = 0 }) => FishLO.get(code)?.basePrice ?? []));
  }

  private sell(): void {
    const { saleableFish } = this;
    CommonModule.Ins.showCommonSellRewardView({
      tips: i18n`是否出售这${saleableFish.length}条鱼`,
      rewards: this.getPreInfo(saleableFish),
      source: "FishAllSellView",
      clickCB: ({ type }) => {
        // Automatic fishing may have sold some of them meanwhile.
        const fish = saleableFish.filter(({ uuid = "" }) => FishingModule.Ins.getFish(uuid));
        if (type !== CommonTipsAnswer.Confirm || !fish.length) return;
        sellFish({ uuids: fish.map(({ uuid = "" }) => uuid) }, { price: this.getPreInfo(fish) });
      },
    });
  }
}
