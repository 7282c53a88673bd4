import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { MultOptGroup, MultOptGroupTypes } from "@/component/ui/MultOptGroup";
import { ToyMakerEntryLO } from "@/config/gashapon";
import { ShopLO } from "@/config/shop";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ShopType_Shop_Enum as Shop } from "@/proxy/proto/ShopProto";
import { ToyMakerProxy } from "@/proxy/proxy/ToyMakerProxy";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import type { IEntityDataLoader } from "../common/entites/entities";
import { ShopModule } from "../shop/ShopModule";
import { MachineType, ToyMakerEventType, ToyMakerModule, ToyMakerPropType } from "./ToyMakerModule";

const MAX_GRABS_PER_ROUND = 10;

/** Each machine's keeper, the name of its pictures, and its texts. */
const TEXTS = {
  [MachineType.Normal]: {
    model: "DLSS_01", look: "putong", grab: "普通抓取", exchange: "普通兑换", question: "确定消耗普通代币，抓取玩具吗？", purchase: ",进行兑换普通代币吗",
  },
  [MachineType.Advanced]: {
    model: "MDS_01", look: "gaoji", grab: "高级抓取", exchange: "高级兑换", question: "确定消耗高级代币，抓取玩具吗？", purchase: ",进行兑换高级代币吗",
  },
};

interface ToyMakerPropData {
  type: ToyMakerPropType;
  toyMakerType: MachineType;
}

/** Asks how often to grab, or how many tokens to buy. */
@RefClass
export class ToyMakerPropView extends bind(BasePanel, {
  title_bg: GameSprite,
  lb_title: GameLabel,
  stage: GameSprite,
  star: GameSprite,
  model: HeroDynamicModel,
  item: BaseItem,
  lb_cost: GameLabel,
  exchange: Node,
  img_price: GameSprite,
  lb_after: GameLabel,
  count: MultOptGroup,
  btn_cancel: CommonButtonComponent,
  btn_sure: CommonButtonComponent,
}) {
  static override readonly demo: ToyMakerPropData = { type: ToyMakerPropType.Grab, toyMakerType: MachineType.Normal };

  override skinName = "toyMaker/prefabs/view/toyMakerPropView";
  private data!: ToyMakerPropData;

  override addEvents(): void {
    const { count, btn_cancel, btn_sure } = this.ui;
    this.listen(count, MultOptGroupTypes.NumberChanged, this.onOptNumChanged);
    this.onPress(btn_cancel, () => this.close());
    this.onPress(btn_sure, this.confirm);
    this.listen(ToyMakerModule.Ins, ToyMakerEventType.toyMaker, () => this.close());
    this.listen(CommonModule.Ins, CommonModuleEventType.CloseCommonRewardView, () => this.close());
    this.onLateReply(() => {
      this.showTokens();
      this.showPrice();
    });
  }

  override updateView(data: ToyMakerPropData): void {
    this.data = data;
    const { type, toyMakerType } = data;
    const { title_bg, lb_title, stage, star, model, lb_cost, exchange, img_price, count } = this.ui;
    const texts = TEXTS[toyMakerType];
    const isGrab = type === ToyMakerPropType.Grab;
    title_bg.source = `toyMaker/new_ui/wanjun_img_${texts.look}01`;
    stage.source = `toyMaker/bg/wanjun_img_${texts.look}02`;
    star.source = `toyMaker/new_ui/wanjun_img_${texts.look}03`;
    model.model = ResPathUtils.getSkeletonPath(texts.model);
    lb_title.string = i18n(isGrab ? texts.grab : texts.exchange);
    lb_cost.string = i18n(texts.question);
    lb_cost.node.active = isGrab;
    exchange.active = !isGrab;
    img_price.source = this.price?.icon ?? "";
    this.showTokens();
    count.num = isGrab ? Math.min(this.affordableNum, MAX_GRABS_PER_ROUND) : 1;
    this.showPrice();
    if (!isGrab) ShopModule.Ins.getShopInfo(Shop.ShopTypeToyGash);
  }

  /** Shows how many tokens there are. The chosen number stays, if it can still be paid for. */
  private showTokens(): void {
    const { item, count } = this.ui;
    const token = ToyMakerEntryLO.get(this.data.toyMakerType)?.itemCosts.entites.get(0);
    if (token) item.data = { type: token.type, code: token.code, num: token.hasNum };
    count.max = Math.max(this.affordableNum, 1);
  }

  private get goods(): ShopLO | null {
    const goodsOfMachines = ConfigMgr.getConstJson<[machine: number, goods: number][]>("ToyGashShopCode") ?? [];
    const [, goods = 0] = goodsOfMachines.find(([machine]) => machine === Number(this.data.toyMakerType)) ?? [];
    return ShopLO.get(goods);
  }

  /** The price of one token. */
  private get price(): IEntityDataLoader | undefined {
    return this.goods?.costs.entites.get(0) ?? undefined;
  }

  private get affordableNum(): number {
    const { type, toyMakerType } = this.data;
    if (type === ToyMakerPropType.Grab) return ToyMakerEntryLO.get(toyMakerType)?.itemCosts.entites.get(0)?.hasNum ?? 0;
    return this.price ? Math.floor(this.price.hasNum / this.price.num) : 0;
  }

  private onOptNumChanged(): void {
    const { count } = this.ui;
    const { affordableNum } = this;
    const setLimit = (num: number, notice: string): void => {
      if (!count.isTyping) PopMgr.Ins.show(notice);
      count.num = num;
    };
    if (count.num >= MAX_GRABS_PER_ROUND) setLimit(MAX_GRABS_PER_ROUND, i18n("每轮最大进行10次抓取"));
    if (count.num >= affordableNum) setLimit(affordableNum, i18n("道具不足"));
    if (count.num <= 1) setLimit(1, i18n("不能再少了"));
    this.showPrice();
  }

  private showPrice(): void {
    const { num, max } = this.ui.count;
    const sum = (this.price?.num ?? 0) * num;
    // Below the maximum, `onOptNumChanged` tells what limits the number.
    this.ui.count.maxTips = num < max ? "" : i18n("道具不足");
    this.ui.lb_after.string = `x${sum}${i18n(TEXTS[this.data.toyMakerType].purchase)}`;
  }

  private confirm(): void {
    const { type, toyMakerType: code } = this.data;
    const { num } = this.ui.count;
    if (num > this.affordableNum) return PopMgr.Ins.show(i18n("道具不足"));
    if (type === ToyMakerPropType.Grab) {
      ToyMakerProxy.Ins.MakeRequest({ code, num });
      return;
    }
    const offer = ShopModule.Ins.getLocalShopInfo(Shop.ShopTypeToyGash)?.buyRecords.find(({ id }) => id === this.goods?.id);
    if (offer) ShopModule.Ins.buyGoods(offer.id, offer.grid, num);
  }
}
