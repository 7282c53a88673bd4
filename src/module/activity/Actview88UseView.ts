import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { BuyPanel, type BuyRecord } from "../common/BuyPanel";
import { canPay } from "../common/entites/EntityDataLoader";
import { ActivityModule, ActivityModuleEventType } from "./ActivityModule";

export interface ActivityUseData {
  activityCode: number;
  /** What one exchange gives. */
  rewards: readonly Triple[];
  /** What one exchange costs. */
  ext: readonly Triple[];
  /** Limit of exchanges, and how many have been made. */
  max: number;
  key: number;
  /** Closes the panel when the reply arrives. */
  showview?: boolean;
  /** Replaces the default request, which only contains the number. */
  buyFun_Actview88UseView?(count: number): void;
  btn_buyText?: string;
  tittleText?: string;
  showResourseBar?: boolean;
  showAdd10?: boolean;
}

/** Lets the player choose how many of an activity's goods to take. */
@RefClass
export class Actview88UseView extends BuyPanel<ActivityUseData & BuyRecord> {
  static override readonly demo: ActivityUseData = {
    activityCode: 25,
    rewards: [[3, 30000101, 1]],
    ext: [[3, 30000101, 1]],
    max: 99999,
    key: 0,
    btn_buyText: "使 用",
    showResourseBar: true,
    showAdd10: true,
  };

  override addEvents(): void {
    super.addEvents();
    this.listen(ActivityModule.Ins, ActivityModuleEventType.ON_OPE_CB, this.commonOperationHandle);
  }

  override updateView(goods: ActivityUseData & BuyRecord): void {
    super.updateView({
      ...goods,
      itemCfg: GeneralConfig.entityOf(goods.rewards[0]),
      prices: goods.ext,
      maxBuyNum: goods.max,
      hasBuyNum: goods.key,
      title: goods.tittleText,
      caption: goods.btn_buyText,
      showHeld: goods.showResourseBar,
      add10: goods.showAdd10,
      isDue: () => ActivityModule.Ins.isOpen(goods.activityCode),
    });
  }

  commonOperationHandle(): void {
    if (this.record.showview) this.close();
  }

  protected override buy(count: number): void {
    const { activityCode, buyFun_Actview88UseView: buyFun, ext, showview } = this.record;
    if (!this.remaining) return PopMgr.Ins.show(i18n("次数已达上限"));
    const canAfford = !!this._canBuyMaxNum;
    if (!canAfford || !showview) this.close();
    // Tells what is missing.
    if (!canAfford) canPay(ext);
    else if (buyFun) buyFun(count);
    else ActivityModule.Ins.doCommonOperation({ code: activityCode, jsonArgs: JSON.stringify({ num: count }) });
  }
}
