import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { mergeAmounts } from "@/rules/costs";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { BuyPanel, type BuyRecord } from "./BuyPanel";
import { buyUnlessPending } from "./once";

export interface BuyTimesData extends BuyRecord {
  /** Feature whose price list applies. */
  moduleId: Feature;
  buyCB(count: number): SentRequest | void;
}

/** Sells more attempts; each may cost more than the one before. */
@RefClass
export class CommonBuyTimesPanel extends BuyPanel<BuyTimesData> {
  static override readonly demo: BuyTimesData = {
    itemCfg: { type: 3, code: 30000120, num: 1 },
    moduleId: Feature.DailyFortress,
    hasBuyNum: 0,
    maxBuyNum: 3,
    buyCB: () => {},
  };

  protected override readonly limit = 99;
  protected override readonly showsTotal = false;

  override addEvents(): void {
    super.addEvents();
    // Prices start again each day.
    this.listen(PlayerModule.Ins, PlayerModuleEventType.OnNewDayPush, () => this.end(i18n("价格已更新")));
  }

  protected override pricesOf(count: number): readonly Triple[] {
    const { moduleId, hasBuyNum = 0 } = this.record;
    const prices = Array.from({ length: count }, (_, i) => ConfigMgr.publicBuyCostConfig(moduleId, hasBuyNum + i)?.costs.triples ?? []);
    return mergeAmounts(prices.flat());
  }

  protected override buy(count: number): void {
    if (!this.remaining) return PopMgr.Ins.show(i18n("次数已达上限"));
    if (!this._canBuyMaxNum) return PopMgr.Ins.show(i18n("货币不足"));
    if (buyUnlessPending(`${this.record.moduleId}`, () => this.record.buyCB(count))) this.close();
  }
}
