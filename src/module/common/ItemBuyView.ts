import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BuyPanel, type BuyRecord } from "./BuyPanel";
import { askFirst } from "./CommonTipsDialog";
import type { IEntityData } from "./entites/BaseEntityDataLoader";

export interface ItemBuyData extends BuyRecord {
  /** What one purchase costs. */
  cost: IEntityData;
  /** Once it has reached `maxBuyNum`, the panel opens with a message. */
  curNum?: number;
  fail_buy_tips?: string;
  /** Name under which the question can be silenced, if it can. */
  source?: string;
  buyCB?(count: number): void;
}

/** Exchanges one thing for another, a chosen number of times. */
@RefClass
export class ItemBuyView extends BuyPanel<ItemBuyData> {
  static override readonly demo = (): ItemBuyData => ({
    itemCfg: { type: 3, code: 30000002, num: 100 },
    cost: { type: 1, code: 1, num: 30 },
    maxBuyNum: 20,
    hasBuyNum: 3,
    bottom_tips: i18n("每日限兑20次"),
  });

  override updateView(record: ItemBuyData): void {
    const { curNum = 0, maxBuyNum = Infinity } = record;
    if (curNum >= maxBuyNum) PopMgr.Ins.show(i18n("次数已达上限"));
    super.updateView(record);
  }

  protected override priceOf(count: number): IEntityData {
    const { type, code, num = 0 } = this.record.cost;
    return { type, code, num: num * count };
  }

  protected override buy(count: number): void {
    const { buyCB, fail_buy_tips, source, cost, isDue } = this.record;
    if (!buyCB) return;
    if (this.remaining > 0 && !this.canPay(count)) return PopMgr.Ins.show(i18n("货币不足"));
    if (!this._canBuyMaxNum) return PopMgr.Ins.show(fail_buy_tips ?? i18n("次数已达上限"));
    this.close();
    if (cost.type !== Entity.EEntityTypeMoney || cost.code !== Currency.EPropertyTypeDiamond) return buyCB(count);
    const { type, code, num = 0 } = this.priceOf(count);
    askFirst({ cost: [[type, code, num]], costTips: i18n("兑换？"), cb: true, source, isDue }, () => buyCB(count));
  }
}
