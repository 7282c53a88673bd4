import { ConfigMgr } from "@/core/config/ConfigMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { BuyPanel, type BuyRecord } from "../common/BuyPanel";
import type { IEntityData } from "../common/entites/BaseEntityDataLoader";

export interface Stake {
  /** Most chips that the player can stake. */
  max: number;
  curNum: number;
  clickFun(chips: number): void;
}

const CHIP = { type: Entity.EEntityTypeItem, code: 30000300, num: 1 };

/** Asks how many chips to stake on a match in total. */
@RefClass
export class HighPVPGuessUseView extends BuyPanel<BuyRecord & Stake> {
  static override readonly demo: Stake = { max: 100, curNum: 30, clickFun() {} };
  /** Only the chips and the table limit a stake. */
  protected override readonly limit = Number.MAX_SAFE_INTEGER;

  protected override get lackText(): string {
    return i18n("筹码不足");
  }

  override updateView(stake: Stake & BuyRecord): void {
    const maxBuyNum = ConfigMgr.getConstJson<number>("EliminationArenaBetMaxNum") ?? Infinity;
    // The bag holds no chips, so the price would always be red.
    this.ui.btn_buy.notEnoughColor = 0xffffff;
    super.updateView({
      ...stake, itemCfg: CHIP, buyNum: stake.curNum, maxBuyNum, hasBuyNum: 0, add10: true, caption: i18n("下注"),
    });
  }

  protected override canPay(count: number): boolean {
    return count <= this.record.max;
  }

  protected override priceOf(count: number): IEntityData {
    return { ...CHIP, num: count };
  }

  protected override buy(count: number): void {
    if (!this._canBuyMaxNum) return PopMgr.Ins.show(this.lackText);
    this.record.clickFun(count);
    this.close();
  }
}
