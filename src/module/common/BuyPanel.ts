import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { MultOptGroup, MultOptGroupTypes } from "@/component/ui/MultOptGroup";
import type { Triple } from "@/config/table";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { multiply } from "@/rules/costs";
import type { IEntityData } from "./entites/BaseEntityDataLoader";
import { EntityDataLoader } from "./entites/EntityDataLoader";
import { ResourceBarComponent } from "./ResourceBarComponent";

/** Caption of buttons that sell something. It has a translation of its own, as other buttons with this text exchange things. */
export const buyText = (): string => i18n`兑 换${""}`;

/** An offer of which the player chooses the amount. */
export interface BuyRecord {
  /** The thing for sale. `num` is the amount per purchase. */
  itemCfg?: IEntityData;
  /** Limit of all purchases; none by default. */
  maxBuyNum?: number;
  /** Purchases so far; a getter if replies may still change it. Without it nothing can be bought. */
  readonly hasBuyNum?: number;
  /** Amount chosen at first; 1 by default. */
  buyNum?: number;
  /** Only one at a time. */
  buyOne?: boolean;
  /** Buttons for steps of ten instead of the maximum. */
  add10?: boolean;
  bottom_tips?: string;
  /** Price of one piece, if it consists of several things. */
  prices?: readonly Triple[];
  /** Replaces the item's name. */
  title?: string;
  /** Replaces the button's usual caption. */
  caption?: string;
  /** Shows how much the player has of the price's currency. */
  showHeld?: boolean;
  /** Whether the offer still stands. The panel closes when it doesn't. */
  isDue?(): boolean;
  /** Message for that case, if no other screen shows one. */
  endText?: string;
}

/** Lets the player choose an amount, within the limit and what they can pay. */
export abstract class BuyPanel<Data extends BuyRecord> extends bind(BasePanel, {
  lb_title: GameLabel,
  base_item: BaseItem,
  mult_opt_group: MultOptGroup,
  btn_buy: ColorCostBtnComponent,
  lb_buyCountTip: GameLabel,
  resources: ResourceBarComponent,
}) {
  override skinName = "resources/prefabs/view/entites/detai/itemBuyPanel";
  protected record!: Data;
  /** Largest amount per purchase. */
  protected readonly limit: number = 9999;
  /** Whether the item's number is that of all pieces chosen, not of one purchase. */
  protected readonly showsTotal: boolean = true;
  /** How many the player can buy now. */
  protected _canBuyMaxNum = 0;
  protected count = 1;
  /** `hasBuyNum` when the price was last calculated. */
  private bought: number | undefined;

  override addEvents(): void {
    this.onPress(this.ui.btn_buy, () => {
      if (!this.recheck()) this.buy(this.count);
    });
    this.listen(this.ui.mult_opt_group, MultOptGroupTypes.NumberChanged, () => this.choose(this.ui.mult_opt_group.num));
    this.every(0.5, () => this.recheck());
  }

  /** Closes the panel if the offer has ended, or shows the new price if more has been bought. Returns whether it has done either. */
  private recheck(): boolean {
    if (this.record.isDue?.() === false) this.end(this.record.endText);
    else if (this.record.hasBuyNum !== this.bought) this.offer(this.count);
    else return false;
    return true;
  }

  protected end(reason?: string): void {
    if (reason) PopMgr.Ins.show(reason);
    this.close();
  }

  override updateView(record: Data): void {
    this.record = record;
    const { itemCfg, buyNum = 1, buyOne, add10, bottom_tips, title, showHeld } = record;
    const { lb_title, base_item, mult_opt_group, lb_buyCountTip, resources } = this.ui;
    const item = itemCfg && EntityDataLoader.Ins.getDataLoader(itemCfg);
    lb_title.string = title ?? item?.name ?? "---";
    base_item.loader = item ?? null;
    UIUtils.showText(lb_buyCountTip, bottom_tips);
    const currencies = showHeld ? this.pricesOf(1) : [];
    resources.node.active = currencies.length > 0;
    if (currencies.length) resources.data = { data: currencies.map(([type, code]) => [type, code]) };
    mult_opt_group.node.active = !buyOne;
    mult_opt_group.m10Btn!.node.active = !!add10;
    mult_opt_group.a10Btn!.node.active = !!add10;
    mult_opt_group.maxBtn!.node.active = !add10;
    this.offer(buyNum);
  }

  private offer(amount: number): void {
    const { mult_opt_group } = this.ui;
    this.bought = this.record.hasBuyNum;
    this._canBuyMaxNum = this.countAffordable();
    const isShort = this._canBuyMaxNum < Math.min(this.remaining, this.limit);
    const maxTips = isShort ? this.lackText : i18n(this.remaining ? "已达上限" : "次数已达上限");
    this.choose(amount);
    Object.assign(mult_opt_group, { max: Math.max(this._canBuyMaxNum, 1), num: this.count, maxTips });
  }

  /** Message when the player can't pay for more. */
  protected get lackText(): string {
    return i18n("货币不足");
  }

  /** Returns the price of `count` pieces, for offers without `prices`. */
  protected priceOf(_count: number): IEntityData | undefined {
    return undefined;
  }

  protected abstract buy(count: number): void;

  /** Purchases that the limit still allows. */
  protected get remaining(): number {
    const { maxBuyNum = Infinity, hasBuyNum = Infinity } = this.record;
    return hasBuyNum < maxBuyNum ? maxBuyNum - hasBuyNum : 0;
  }

  /** Returns all that `count` pieces cost. */
  protected pricesOf(count: number): readonly Triple[] {
    if (this.record.prices) return multiply(this.record.prices, count);
    const price = this.priceOf(count);
    return price ? [[price.type, price.code, price.num ?? 0]] : [];
  }

  protected canPay(count: number): boolean {
    return EntityDataLoader.Ins.checkEnough(this.pricesOf(count));
  }

  /** Returns the largest affordable amount, by halving: prices only rise with the amount. */
  private countAffordable(): number {
    let affordable = 0;
    let max = Math.min(this.remaining, this.limit);
    while (affordable < max) {
      const middle = Math.ceil((affordable + max) / 2);
      if (this.canPay(middle)) affordable = middle;
      else max = middle - 1;
    }
    return affordable;
  }

  private choose(amount: number): void {
    const { btn_buy, base_item } = this.ui;
    const { itemCfg, buyOne, caption } = this.record;
    this.count = Math.max(Math.min(amount, this._canBuyMaxNum), 1);
    btn_buy.string = caption ?? (buyOne ? buyText() : i18n`兑换${this.count}次`);
    btn_buy.cost = this.pricesOf(this.count);
    if (base_item.num && this.showsTotal) base_item.num.string = String((itemCfg?.num || 1) * this.count);
  }
}
